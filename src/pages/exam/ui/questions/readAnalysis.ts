import { Exam, type QuestionVO } from '@/api/exam'
import { $http, isOK, recordOf } from '@/utils/request'

/** Asks why the answer of a question is right, and what the user noted on it. What it got meanwhile is newer. */
export async function readAnalysis(question: QuestionVO) {
  const before = question.analysisVO
  const answer = await $http.get(Exam.getNoteInfo, { questionId: question.id }, { load: false })
  if (isOK(answer) && question.analysisVO === before) question.analysisVO = recordOf(answer.data)
  return isOK(answer)
}
