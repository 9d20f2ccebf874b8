import type { ApiResult } from '@/api/types'
import { isOK, rowsOf } from './answers'

type Answer<Row> = Promise<ApiResult<Row[]> | undefined>

/**
 * For lists that stay the same while the app runs: one request for each code. All who ask share the answer, to read and
 * not to change; of a failed one nothing is kept.
 */
export function askOnce<Row>(ask: (code: string) => Answer<Row>) {
  const answers = new Map<string, Answer<Row>>()

  return (code = ''): Answer<Row> => {
    const known = answers.get(code)
    if (known) return known
    const answer = ask(code).then((came) => came && { ...came, data: rowsOf(came.data) })
    const forget = () => answers.delete(code)
    answer.then((result) => isOK(result) || forget(), forget)
    answers.set(code, answer)
    return answer
  }
}
