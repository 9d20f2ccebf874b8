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

/** Opens the questions of a past paper or a new mock exam. The service continues an unfinished exam. */
export async function startPaper(model: TestModel, categoryId: string | undefined, paper: Paper) {
  const page = current()
  let started = paper
  if (model === 3) {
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
