import { ref } from 'vue'
import { shownToast } from '@/platform/dialogs'
import { tellLost } from '@/utils/request'

/**
 * A second tap while the action runs does nothing: `const { run: save, busy } = once(async () => …)`.
 * A pause before the page changes belongs to the action: `await later(1500, back)`. An answer that never came is told here.
 */
export function once<Sent extends unknown[]>(action: (...sent: Sent) => Promise<unknown>) {
  const busy = ref(false)
  async function run(...sent: Sent) {
    if (busy.value) return
    busy.value = true
    // What became of an earlier try would seem to speak of this one.
    shownToast.value = undefined
    try {
      await action(...sent)
    } catch (error) {
      tellLost(error)
    } finally {
      busy.value = false
    }
  }
  return { run, busy }
}
