import { UserCenter } from '@/api/userCenter'
import { ownRecord } from '@/composables/records/ownRecord'
import { $http } from '@/utils/request'

export const ownFile = ownRecord(UserCenter.resume02Detail)
export const ownIntention = ownRecord(UserCenter.jobintention02Detail)

/** The talent file with this id, or the user's own. */
export const talentFile = (id?: string) => (id ? $http.get(UserCenter.resume02Detail, { id }) : ownFile())
