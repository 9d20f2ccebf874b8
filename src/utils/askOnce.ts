import type { ApiResult } from '@/api/types'
import { isOK } from './request'

type Answer<T> = Promise<ApiResult<T> | undefined>

/**
 * For what stays the same while the app runs: one request for each code. All who ask share the answer, to read and
 * not to change; of a failed one nothing is kept.
 */
export function askOnce<T>(ask: (code: string) => Answer<T>) {
  const answers = new Map<string, Answer<T>>()

  return (code = ''): Answer<T> => {
    const known = answers.get(code)
    if (known) return known
    const answer = ask(code)
    const forget = () => answers.delete(code)
    answer.then((result) => isOK(result) || forget(), forget)
    answers.set(code, answer)
    return answer
  }
}
