import { ref } from 'vue'
import { toast } from '@/platform/dialogs'

/**
 * A second tap while the action runs does nothing: `const { run: save, busy } = once(async () => …)`.
 * A pause before the page changes belongs to the action: `await later(1500, back)`. An answer that never came is told here.
 */
export function once<Sent extends unknown[]>(action: (...sent: Sent) => Promise<unknown>) {
  const busy = ref(false)
  async function run(...sent: Sent) {
    if (busy.value) return
    busy.value = true
    try {
      await action(...sent)
    } catch (error) {
      console.debug(error)
      toast('网络错误，请重试')
    } finally {
      busy.value = false
    }
  }
  return { run, busy }
}
