import { $api } from '@/api/global'
import type { DictTreeVO } from '@/api/types'
import { $http, isOK } from '@/utils/request'
import { requestOnce } from '@/utils/request/requestOnce'

/** All other dictionaries have another endpoint. */
const systemDictionaries = ['eng_clazz', 'system_module']

/** Loads a dictionary's tree by its code. */
export const dictionary = requestOnce((code) =>
  $http.get(systemDictionaries.includes(code) ? $api.dictTree : $api.dictionaryTree, { code }, { load: false }),
)

/** A dictionary code, a list of entries, or a function that loads them. */
export type Entries = string | DictTreeVO[] | typeof dictionary
export const entriesOf = async (list: Entries) =>
  typeof list === 'function' ? list() : typeof list === 'string' ? dictionary(list) : { code: 200, data: list }

const noLimit: DictTreeVO = { dictKey: '', dictValue: '不限' }

/** For `useWheels`: the top entries, or the children of entry `key`. An entry without children is its own only child. */
export async function entriesBelow([key]: string[], list: Entries, withNoLimit: boolean) {
  const answer = await entriesOf(list)
  if (!isOK(answer)) return
  const entries = withNoLimit ? [noLimit, ...answer.data] : answer.data
  const parent = entries.find(({ dictKey }) => dictKey === key)
  const shown = parent ? (parent.children?.length ? parent.children : [parent]) : entries
  return shown.map(({ dictKey, dictValue }) => ({ value: dictKey, text: dictValue }))
}
