import type { ApiResult } from '@/api/types'
import { usePage } from '@/platform/pages'
import { fromJson } from '@/utils/request'

/**
 * For `useRecord` and the like: the record that the page below handed over as `data`. When a link opened the page, anybody
 * may have written it. Then only its ids count, and `ask` gets the record from the service. Undefined when there is none.
 */
export function handedOver<T extends object>(ask: (sent: Partial<T>) => Promise<T>) {
  const { query, trusted } = usePage<{ data: string }>()
  const sent = fromJson<T>(query.data)
  return sent && (async (): Promise<ApiResult<T>> => ({ code: 200, data: trusted ? sent : await ask(sent) }))
}
