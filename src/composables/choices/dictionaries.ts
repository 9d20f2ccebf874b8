import { $api } from '@/api/global'
import type { DictTreeVO } from '@/api/types'
import { $http, isOK } from '@/utils/request'
import { askOnce } from '@/utils/request/askOnce'

/** All others are the trade's own, and lie elsewhere. */
const systemDictionaries = ['eng_clazz', 'system_module']

/** The tree of a dictionary. */
export const dictionary = askOnce((code) =>
  $http.get(systemDictionaries.includes(code) ? $api.dictTree : $api.dictionaryTree, { code }, { load: false }),
)

/** A dictionary by its code, entries that are at hand, or what asks for others. */
export type Entries = string | DictTreeVO[] | typeof dictionary
export const entriesOf = async (list: Entries) =>
  typeof list === 'function' ? list() : typeof list === 'string' ? dictionary(list) : { code: 200, data: list }

const noLimit: DictTreeVO = { dictKey: '', dictValue: '不限' }

/** For wheels: the entries, or those below one of them. An entry with nothing below it stands there itself. */
export async function entriesBelow([key]: string[], list: Entries, isNoLimit: boolean) {
  const answer = await entriesOf(list)
  if (!isOK(answer)) return
  const entries = isNoLimit ? [noLimit, ...answer.data] : answer.data
  const above = entries.find(({ dictKey }) => dictKey === key)
  const shown = above ? (above.children?.length ? above.children : [above]) : entries
  return shown.map(({ dictKey, dictValue }) => ({ value: dictKey, text: dictValue }))
}
