import type { ApiResult } from '@/api/types'
import { withTimeout } from '@/platform/withTimeout'
import { isOK, outcomeOf, hideErrorToast } from '@/utils/request'

type Answer<T = unknown> = Promise<ApiResult<T> | undefined>

/**
 * For changes that can safely be repeated, like deletions: `send(() => $http.post(…))`. If a request gets no response,
 * `isMade` checks whether the service has made the change. It also checks when a retry is refused, because the first
 * attempt may have succeeded. With `isUnknown`, that can also be one from another page or phone.
 */
export function sendChange(isMade: () => Promise<boolean>, isUnknown = false) {
  return async <T>(post: () => Answer<T>): Answer<T | null> => {
    const { answer, error, isDone } = await outcomeOf(post())
    isUnknown = !isDone && (isUnknown || isDone === undefined)
    if (isUnknown && (await withTimeout(isMade()).catch(() => false))) {
      isUnknown = false
      hideErrorToast()
      return { code: 200, data: null }
    }
    if (error) throw error
    return answer
  }
}

/**
 * Sets a mark, such as a like, that the service can only toggle. Reads its current state first, because the one on the
 * screen may be outdated. Returns the new state.
 */
export async function setMark(wanted: boolean, read: () => Promise<boolean>, toggle: () => Answer): Promise<boolean> {
  const isWanted = async () => (await read()) === wanted
  if (await withTimeout(isWanted(), 2000).catch(() => false)) return wanted
  /** Checks twice: if the service is still processing the request, another tap would undo it. */
  async function isWantedNow() {
    if (await isWanted()) return true
    await new Promise((resolve) => setTimeout(resolve, 3000))
    return isWanted()
  }
  return isOK(await sendChange(isWantedNow)(toggle)) === wanted
}
