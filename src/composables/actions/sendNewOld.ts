import type { Path } from '@/api/path'
import type { ApiResult, PageVO } from '@/api/types'
import { rowsOf } from '@/utils/received'
import { $http, isOK } from '@/utils/request'
import { formatDate } from '@/utils/tool'

/**
 * Sends what would be there twice if it went twice. Without an answer it may have arrived all the same: the next try
 * asks `arrived` first, and a yes counts as the answer. What is older than `since` is not it.
 */
export function sendNew(arrived: (since: string) => Promise<boolean>) {
  /** Set while an answer is missing. */
  let since = ''
  return async <T>(send: () => Promise<ApiResult<T> | undefined>): Promise<ApiResult<T | null> | undefined> => {
    if (since && (await arrived(since))) return { code: 200, data: null }
    // The clocks of the phone and the service differ a little.
    since ||= formatDate(Date.now() - 60_000)
    const answer = await send()
    if (answer) since = ''
    return answer
  }
}

/** What the service holds, for `arrived`; as long as it does not tell, nothing is sent again. */
export function known<T>(answer: ApiResult<T> | undefined): T {
  if (!isOK(answer)) throw new Error('nobody knows whether it arrived')
  return answer.data
}

/** Whether a record holds these fields; one that was left empty may have come back in any form of nothing. */
export const holds = (record: object, fields: object) =>
  Object.entries(fields).every(([field, value]) => (record[field as keyof object] ?? '') === (value ?? ''))

/** Whether a record with these fields is among the newest of a list. */
export async function isListed<Row extends object>(list: Path<PageVO<Row>>, fields: Partial<Row>, query = {}) {
  const newest = known(await $http.get(list, { current: 1, size: 10, ...query }, { load: false }))
  return rowsOf(newest).some((row) => holds(row, fields))
}
