import type { ApiResult } from '@/api/types'
import { isOK, rowsOf } from './answers'

type Answer<Row> = Promise<ApiResult<Row[]> | undefined>

/**
 * Caches lists that don't change while the app runs, by code. Callers share the answer and must not modify it. Failed
 * requests are not cached.
 */
export function requestOnce<Row>(request: (code: string) => Answer<Row>) {
  const answers = new Map<string, Answer<Row>>()

  return (code = ''): Answer<Row> => {
    const cached = answers.get(code)
    if (cached) return cached
    const answer = request(code).then((result) => result && { ...result, data: rowsOf(result.data) })
    const forget = () => answers.delete(code)
    answer.then((result) => isOK(result) || forget(), forget)
    answers.set(code, answer)
    return answer
  }
}
