import type { PageVO } from '@/api/types'

// What the service sends may be of another kind than was asked for: a text, an empty list in place of a record.

/** The record, if it is one. */
export const recordOf = <T>(data: T) =>
  data && typeof data === 'object' && !Array.isArray(data)
    ? (data as Exclude<T, unknown[] | string | number | null | undefined>)
    : undefined

/** The rows of a list, or of a page of one; none where there is neither. */
export function rowsOf<T>(data?: Partial<PageVO<T>> | T[] | null): T[] {
  const rows = Array.isArray(data) ? data : recordOf(data)?.records
  return Array.isArray(rows) ? rows : []
}
