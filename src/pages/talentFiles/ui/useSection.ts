import type { Path } from '@/api/path'
import { entryCalls, type FileLists } from '@/api/userCenter'
import { useEntryForm } from '@/composables/forms/useEntryForm'
import { $http } from '@/utils/request'
import type { Rule } from '@/utils/validate'

/** A form for an entry in a section of the talent file. */
export function useSection<List extends keyof FileLists>(
  name: List,
  rules: Rule<keyof FileLists[List][number] & string>[],
) {
  type Entry = FileLists[List][number]
  const { list, ...calls } = entryCalls[name]
  const entries = () => $http.get(list as Path<Entry[]>, { current: 1, size: 99 }, { load: false })
  return useEntryForm<Entry>({ ...calls, list: entries }, rules)
}
