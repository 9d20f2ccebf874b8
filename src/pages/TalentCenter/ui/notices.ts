import { fromJson } from '@/utils/fromJson'
import { UnNullString } from '@/utils/tool'

/** The first trade of an owner's notice, which names them as JSON text of a list. What is none shows as it is. */
export function tradeOf(info?: string): string {
  if (!UnNullString(info)) return ''
  const names = fromJson<unknown>(info)
  return Array.isArray(names) ? String(names[0] ?? '') : info!
}
