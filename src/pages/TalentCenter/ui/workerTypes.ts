import { dictionary } from '@/composables/choices/dictionaries'
import { isOK } from '@/utils/request'

/** The trades of building workers: a branch of the posts. */
export async function workerTypes() {
  const answer = await dictionary('jobs_class')
  if (!isOK(answer)) return answer
  return { ...answer, data: answer.data.find(({ dictKey }) => dictKey === 'sub_jobs_EN06')?.children ?? [] }
}
