import { Exam } from '@/api/exam'
import type { TestModel } from '@/api/practiceModes'
import { open, type SentQuery } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'
import { attempt } from './attempt'

interface Paper extends SentQuery {
  examId?: string
  examName?: string
  /** In minutes. */
  examTime?: string | number
}

/** Opens the questions of a past paper, or of a new mock exam. An exam that was left open goes on. */
export async function startPaper(model: TestModel, categoryId: string | undefined, paper: Paper) {
  let begun = paper
  if (model === 3) {
    const drawn = await $http.post(Exam.randomExamInfo, { categoryIds: categoryId }, { urlencoded: true })
    if (!isOK(drawn)) return
    begun = { examId: drawn.data.id, examTime: drawn.data.duration }
  }
  attempt.testModel.set(model)
  if (categoryId) attempt.categoryId.set(categoryId)
  await open('pages/exam/test/practice/brushTest', begun)
}
