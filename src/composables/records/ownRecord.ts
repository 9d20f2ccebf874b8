import type { Path } from '@/api/path'
import type { ApiResult } from '@/api/types'
import { $http, recordOf, type CallOptions } from '@/utils/request'

/** Loads the user's own record, or an empty one if the service has none yet (code 1001). */
export const ownRecord =
  <T extends object>(path: Path<T | null>) =>
  async (options?: CallOptions): Promise<ApiResult<Partial<T>> | undefined> => {
    const answer = await $http.get(path, undefined, options)
    const isNone = Number(answer?.code) === 1001
    return answer && { ...answer, code: isNone ? 200 : answer.code, data: recordOf(answer.data) ?? {} }
  }
