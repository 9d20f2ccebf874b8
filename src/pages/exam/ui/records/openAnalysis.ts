import { open, type Sent } from '@/platform/pages'
import { attempt } from '../practice/attempt'

/** Opens questions together with their answers. `subjectName` is shown above them. */
export function openAnalysis(subjectName: string, query: Sent<'pages/exam/test/practice/analysisTest'>) {
  attempt.report.set({ ...attempt.report.get(), subjectName })
  return open('pages/exam/test/practice/analysisTest', query)
}
