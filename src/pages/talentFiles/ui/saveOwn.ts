import type { Path } from '@/api/path'
import type { ApiResult } from '@/api/types'
import { known, sendNew } from '@/composables/actions/sendNewOld'
import { $http } from '@/utils/request'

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
  let made: string | undefined
  const send = sendNew(async () => {
    made = known(await ask()).id
    return false
  })
  return <T extends Own>(record: T) =>
    send(() => {
      const id = record.id || made
      return $http.post(id ? update : save, id ? { ...record, id } : record)
    })
}
