import type { ApiResult } from '@/api/types'
import { unsayError } from '@/utils/request'

/**
 * Sends what leads to one state however often it goes, like a removal or an application. Where the answer is missing,
 * the state itself tells whether it arrived: `isSo` asks for it. What can't be known goes again.
 */
export function sendChange(isSo: () => Promise<boolean>) {
  async function look() {
    if (!(await isSo().catch(() => false))) return
    unsayError()
    return { code: 200, data: null }
  }
  let lost = false
  return async <T>(post: () => Promise<ApiResult<T> | undefined>) => {
    let answer: ApiResult<T | null> | undefined = lost ? await look() : undefined
    lost = true
    answer ??= (await post()) ?? (await look())
    lost = !answer
    return answer
  }
}
