import type { Path } from '@/api/path'
import type { ApiResult, PageVO } from '@/api/types'
import { rowsOf } from '@/utils/received'
import { $http, isOK } from '@/utils/request'

/**
 * Sends what would be there twice if it went twice. Without an answer it may have arrived all the same: the next try
 * asks `arrived` first, and a yes counts as the answer.
 */
export function sendNew(arrived: () => Promise<boolean>) {
  let unsure = false
  return async <T>(send: () => Promise<ApiResult<T> | undefined>): Promise<ApiResult<T | null> | undefined> => {
    if (unsure && (await arrived())) return { code: 200, data: null }
    unsure = true
    const answer = await send()
    unsure = !answer
    return answer
  }
}

/** Whether a record holds these fields; one that was left empty may have come back in any form of nothing. */
export const holds = (record: object, fields: object) =>
  Object.entries(fields).every(([field, value]) => (record[field as keyof object] ?? '') === (value ?? ''))

/** Whether a record with these fields is among the newest of a list. */
export async function isListed<Row extends object>(list: Path<PageVO<Row>>, fields: Partial<Row>, query = {}) {
  const answer = await $http.get(list, { current: 1, size: 10, ...query }, { load: false })
  if (!isOK(answer)) throw new Error('nobody knows whether it arrived')
  return rowsOf(answer.data).some((row) => holds(row, fields))
}
