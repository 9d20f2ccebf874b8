import { Exam } from '@/api/exam'
import type { TestModel } from '@/api/practiceModes'
import { current, open } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'
import { attempt } from './attempt'

interface Paper {
  examId?: string
  examName?: string
  /** In minutes. */
  examTime?: string | number
}

/** Opens the questions of a paper. After a mock exam that has ended, a new one is drawn. */
export async function startPaper(model: TestModel, categoryId: string | undefined, paper: Paper, hasEnded = true) {
  const page = current()
  let started = paper
  if (model === 3 && (hasEnded || !paper.examId || !paper.examTime)) {
    const drawn = await $http.query(Exam.randomExamInfo, { categoryIds: categoryId }, { urlencoded: true })
    if (!isOK(drawn)) return
    started = { examId: drawn.data.id, examTime: drawn.data.duration }
  }
  // `later` skips this when the user has left the page. Another paper may be open by then.
  await page?.later(0, () => {
    attempt.testModel.set(model)
    if (categoryId) attempt.categoryId.set(categoryId)
    return open('pages/exam/test/practice/brushTest', started)
  })
}
