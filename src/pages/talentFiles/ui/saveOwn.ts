import type { Path } from '@/api/path'
import type { ApiResult } from '@/api/types'
import { $http, requireData } from '@/utils/request'

interface OwnRecord {
  id?: string
}

/**
 * Saves a record that each user has only once. If the answer to the first save was lost, the next one calls `fetch` to
 * find out whether the record exists.
 */
export function saveOwn(
  { save, update }: Record<'save' | 'update', Path<null>>,
  fetch: () => Promise<ApiResult<OwnRecord> | undefined>,
) {
  let wasCreated = false
  return async <T extends OwnRecord>(record: T) => {
    const id = record.id || (wasCreated && requireData(await fetch()).id)
    wasCreated = !id
    return $http.post(id ? update : save, id ? { ...record, id } : record)
  }
}
