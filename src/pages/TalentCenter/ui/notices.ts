import { TalentCenter } from '@/api/talentCenter'
import { $http, fromJson } from '@/utils/request'
import { UnNullString } from '@/utils/tool'

/** The user's own. */
export const newestNotices = () =>
  $http.get(TalentCenter.releaseManagerList, { current: 1, size: 10, status: '' }, { load: false })

/** The first trade of an owner's notice, which names them as JSON text of a list. What is none shows as it is. */
export function tradeOf(info?: string): string {
  if (!UnNullString(info)) return ''
  const names = fromJson<unknown>(info)
  return Array.isArray(names) ? String(names[0] ?? '') : info!
}
