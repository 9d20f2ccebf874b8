import { CompanyCenter } from '@/api/companyCenter'
import { $http, rowsOf, type CallOptions } from '@/utils/request'

/** The conversations of the user's companies in which something is unread. */
export async function unreadMessages(options?: CallOptions) {
  const answer = await $http.get(CompanyCenter.listCompany, undefined, options)
  return answer && { ...answer, data: rowsOf(answer.data).filter(({ messageNum }) => Number(messageNum)) }
}
