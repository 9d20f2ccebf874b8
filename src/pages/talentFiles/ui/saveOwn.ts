import type { Path } from '@/api/path'
import type { ApiResult } from '@/api/types'
import { sendNew } from '@/composables/sendNew'
import { $http, isOK } from '@/utils/request'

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
    const answer = await ask()
    if (!isOK(answer)) throw new Error('nobody knows whether it arrived')
    made = answer.data.id
    return false
  })
  return <T extends Own>(record: T) => {
    const id = record.id || made
    return send(() => $http.post(id ? update : save, id ? { ...record, id } : record))
  }
}
