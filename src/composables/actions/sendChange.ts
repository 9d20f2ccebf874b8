import type { ApiResult } from '@/api/types'

/**
 * Sends what leads to one state however often it goes, like a removal or an application. Where the answer is missing,
 * the state itself tells whether it arrived: `isSo` asks for it. What can't be known goes again.
 */
export function sendChange(isSo: () => Promise<boolean>) {
  const look = async () => ((await isSo().catch(() => false)) ? { code: 200, data: null } : undefined)
  let lost = false
  return async <T>(post: () => Promise<ApiResult<T> | undefined>) => {
    let answer: ApiResult<T | null> | undefined = lost ? await look() : undefined
    lost = true
    answer ??= (await post()) ?? (await look())
    lost = !answer
    return answer
  }
}
