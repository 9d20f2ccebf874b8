import { Exam, type QuestionVO } from '@/api/exam'
import { $http, isOK, recordOf } from '@/utils/request'

/** Loads a question's explanation and the user's note on it. An analysis that was set meanwhile is newer and stays. */
export async function loadAnalysis(question: QuestionVO, load = false) {
  const before = question.analysisVO
  const answer = await $http.get(Exam.getNoteInfo, { questionId: question.id }, { load })
  if (isOK(answer) && question.analysisVO === before) question.analysisVO = recordOf(answer.data) ?? {}
  return isOK(answer)
}
