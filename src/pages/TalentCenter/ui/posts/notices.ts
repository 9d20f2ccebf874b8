import { TalentCenter } from '@/api/talentCenter'
import { $http, fromJson } from '@/utils/request'
import { UnNullString } from '@/utils/tool'

/** Loads the user's own notices. */
export const fetchNewestNotices = () =>
  $http.get(TalentCenter.releaseManagerList, { current: 1, size: 10, status: '' }, { load: false })

/** The user's own notices contain a JSON list of work types, or a single one. */
export function firstWorkType(info?: string): string {
  if (!UnNullString(info)) return ''
  const names = fromJson<unknown>(info)
  return Array.isArray(names) ? String(names[0] ?? '') : info!
}
