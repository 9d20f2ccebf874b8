import type { Path } from '@/api/path'
import type { ApiResult } from '@/api/types'
import { $http, requireData } from '@/utils/request'

interface Own {
  id?: string
}

/**
 * Saves a record that each person has once, which may be new. One that arrived without an answer is changed from then
 * on: `ask` tells its id.
 */
export function saveOwn(
  { save, update }: Record<'save' | 'update', Path<null>>,
  ask: () => Promise<ApiResult<Own> | undefined>,
) {
  let wentNew = false
  return async <T extends Own>(record: T) => {
    const id = record.id || (wentNew && requireData(await ask()).id)
    wentNew = !id
    return $http.post(id ? update : save, id ? { ...record, id } : record)
  }
}
