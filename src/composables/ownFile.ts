import type { ApiResult } from '@/api/types'
import { UserCenter, type Resume02VO } from '@/api/userCenter'
import { $http, isOK } from '@/utils/request'

/** One's own talent file; an empty one when the service says that there is none yet, and only then. */
export async function ownFile(): Promise<ApiResult<Resume02VO> | undefined> {
  const answer = await $http.get(UserCenter.resume02Detail)
  const none = Number(answer?.code) === 1001 || (isOK(answer) && !answer.data)
  return none ? { code: 200, data: {} } : answer
}
