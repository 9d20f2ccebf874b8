import { shallowRef, watch } from 'vue'
import { current, onShow, usePage, type Page } from '@/platform/pages'

/** Where something that got no response was tried again last. */
const retried = shallowRef<{ page?: Page }>({})
// The line is back: a phone that has just woken up often has none for a moment.
addEventListener('online', () => (retried.value = { page: current() }))

/**
 * Returns a function that sends a request and resolves with undefined if there is no response. In that case `load` runs
 * again when the user comes back to the page, or tries something else there again that got none. With `always`, it runs
 * each time that the page is shown.
 */
export function useRetries(load: () => unknown, always = false) {
  const page = usePage()
  let isUnanswered = false
  function tryAgain(isDue: boolean) {
    isUnanswered = false
    if (isDue) void load()
  }
  onShow(() => tryAgain(always || isUnanswered))
  watch(retried, (last) => last.page === page && tryAgain(isUnanswered))

  return async <Answer>(call: () => Promise<Answer>): Promise<Answer | undefined> => {
    if (isUnanswered) retried.value = { page }
    isUnanswered = false
    const answer = await call().catch(() => undefined)
    isUnanswered ||= !answer
    return answer
  }
}
