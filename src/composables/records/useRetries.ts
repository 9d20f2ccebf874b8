import { shallowRef, watch } from 'vue'
import { onShow, usePage, type Page } from '@/platform/pages'

/** Where something that got no response was tried again last. */
const retried = shallowRef<{ page?: Page }>({})

/**
 * Returns a function that sends a request and resolves with undefined if there is no response. In that case `load` runs
 * again when the user comes back to the page, or tries something else there again that got none.
 */
export function useRetries(load: () => unknown) {
  const page = usePage()
  let isUnanswered = false
  function tryAgain() {
    if (!isUnanswered) return
    isUnanswered = false
    void load()
  }
  onShow(tryAgain)
  watch(retried, (last) => last.page === page && tryAgain())

  return async <Answer>(call: () => Promise<Answer>): Promise<Answer | undefined> => {
    if (isUnanswered) retried.value = { page }
    isUnanswered = false
    const answer = await call().catch(() => undefined)
    isUnanswered = !answer
    return answer
  }
}
