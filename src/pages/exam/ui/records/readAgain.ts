import { open, type Sent } from '@/platform/pages'
import { attempt } from '../practice/attempt'

/** Opens questions with their answers; over them stands what they are about. */
export function readAgain(subjectName: string, query: Sent<'pages/exam/test/practice/analysisTest'>) {
  attempt.report.set({ ...attempt.report.get(), subjectName })
  return open('pages/exam/test/practice/analysisTest', query)
}
