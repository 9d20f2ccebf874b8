import { isOK, recordOf, rowsOf } from '@/utils/request'
import type { PageAnswer, PageQuery } from './usePagedList'

/** Loads a whole list. Services may limit `size`, so that it takes several requests. */
export async function allRows<T>(call: (page: PageQuery) => Promise<PageAnswer<T>>): Promise<PageAnswer<T>> {
  const rows: T[] = []
  for (let current = 1; ; current++) {
    const answer = await call({ current, size: 10_000 })
    if (!isOK(answer)) return answer
    rows.push(...rowsOf(answer.data))
    if (current >= (recordOf(answer.data)?.pages ?? 1)) return { ...answer, data: rows }
  }
}
