import type { Path } from '@/api/path'
import type { ApiResult } from '@/api/types'
import { UserCenter } from '@/api/userCenter'
import { recordOf } from '@/utils/received'
import { $http, isOK } from '@/utils/request'

/** A record that a person has once, or an empty one: but only when the service says that there is none yet. */
const own =
  <T extends object>(path: Path<T | null>) =>
  async (): Promise<ApiResult<Partial<T>> | undefined> => {
    const answer = await $http.get(path)
    if (!answer || !(isOK(answer) || Number(answer.code) === 1001)) return
    return { code: 200, data: recordOf(answer.data) ?? {} }
  }

export const ownFile = own(UserCenter.resume02Detail)
export const ownIntention = own(UserCenter.jobintention02Detail)

/** The file with that id, or one's own. */
export const talentFile = (id?: string) => (id ? $http.get(UserCenter.resume02Detail, { id }) : ownFile())
