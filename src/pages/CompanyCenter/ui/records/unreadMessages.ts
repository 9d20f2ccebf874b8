import { CompanyCenter } from '@/api/companyCenter'
import { $http, rowsOf, type CallOptions } from '@/utils/request'

/** The conversations of the user's companies, as long as something in them is unread. */
export async function unreadMessages(options?: CallOptions) {
  const answer = await $http.get(CompanyCenter.listCompany, undefined, options)
  const rows = rowsOf(answer?.data)
  return answer && { ...answer, data: rows.some(({ messageNum }) => Number(messageNum)) ? rows : [] }
}
