import type { ApiResult } from '@/api/types'
import { withTimeout } from '@/platform/withTimeout'
import { isOK, outcomeOf, unsayError } from '@/utils/request'

type Answer<T = unknown> = Promise<ApiResult<T> | undefined>

/**
 * For changes that may be sent again without harm, like a removal: `send(() => $http.post(…))`. When no answer comes
 * `isDone` asks the service whether the change was made; it asks, too, when the next try is refused, for then the first
 * one may have arrived.
 */
export function sendChange(isDone: () => Promise<boolean>) {
  let unanswered = false
  return async <T>(post: () => Answer<T>): Answer<T | null> => {
    const { answer, error, isUnheard } = await outcomeOf(post())
    unanswered = !isOK(answer) && (unanswered || isUnheard)
    if (unanswered && (await withTimeout(isDone()).catch(() => false))) {
      unanswered = false
      unsayError()
      return { code: 200, data: null }
    }
    if (error) throw error
    return answer
  }
}

/**
 * For marks that the service only turns over, whatever is wanted: it is asked first how the mark stands, for the one on
 * the screen may be out of date. Answers how it stands now.
 */
export async function setMark(wanted: boolean, read: () => Promise<boolean>, turn: () => Answer): Promise<boolean> {
  const isWanted = async () => (await read()) === wanted
  if (await withTimeout(isWanted(), 2000).catch(() => false)) return wanted
  /** Nobody may turn it back while the service is still at work on it. */
  async function isSoInTheEnd() {
    if (await isWanted()) return true
    await new Promise((pass) => setTimeout(pass, 3000))
    return isWanted()
  }
  return isOK(await sendChange(isSoInTheEnd)(turn)) === wanted
}
