import { ref } from 'vue'
import { ProjectCenter } from '@/api/projectCenter'
import type { NeedsLogVO } from '@/api/projectNeeds'
import { $http, isOK } from '@/utils/request'

/** What each function answers is nothing where the service did not do it. */
interface Step<Made> {
  send: () => Promise<Made | undefined>
  /** After an answer that never came: what the service made of the call, if it arrived. */
  find?: () => Promise<Made | undefined>
  entry: (made: Made) => NeedsLogVO
}

/**
 * Takes a need a step further, and writes that into its log. Where only the entry failed, it stays `unlogged`, and the
 * next try sends nothing else. True once both are there.
 */
export function useLoggedStep() {
  const unlogged = ref<NeedsLogVO>()
  let isLost = false

  async function make<Made>({ send, find }: Step<Made>) {
    const found = isLost ? await find?.() : undefined
    if (found) return found
    isLost = true
    const made = await send()
    isLost = false
    return made
  }

  async function take<Made>(step: Step<Made>) {
    if (!unlogged.value) {
      const made = await make(step)
      unlogged.value = made && step.entry(made)
    }
    if (!unlogged.value || !isOK(await $http.post(ProjectCenter.projectLogAdd, unlogged.value))) return false
    unlogged.value = undefined
    return true
  }
  return { take, unlogged }
}
