import { dictionary } from '@/composables/choices/dictionaries'
import { isOK } from '@/utils/request'

/** The types of work in labour notices: a branch of the dictionary of jobs. */
export async function workTypes() {
  const answer = await dictionary('jobs_class')
  if (!isOK(answer)) return answer
  return { ...answer, data: answer.data.find(({ dictKey }) => dictKey === 'sub_jobs_EN06')?.children ?? [] }
}
