import { ref } from 'vue'
import { shownToast } from '@/platform/dialogs'
import { startAction } from '@/platform/taps'
import { toastNetworkError } from '@/utils/request'

/**
 * Ignores further taps while the action runs, and impatient ones right after it. Shows network errors:
 * `const { run: save, busy } = once(async () => …)`. Await a delayed page change inside the action, so that the button
 * stays disabled: `await later(1500, back)`.
 */
export function once<Sent extends unknown[]>(action: (...sent: Sent) => Promise<unknown>) {
  const busy = ref(false)
  async function run(...sent: Sent) {
    if (busy.value) return
    busy.value = true
    const end = startAction()
    // An old error message would seem to belong to this attempt.
    shownToast.value = undefined
    try {
      await action(...sent)
    } catch (error) {
      toastNetworkError(error)
    } finally {
      busy.value = false
      end()
    }
  }
  return { run, busy }
}
