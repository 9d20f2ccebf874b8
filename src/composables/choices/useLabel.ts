import { computed } from 'vue'
import { useRows } from '@/composables/records/useRecord'
import { dictionary } from './dictionaries'

/** The label of a dictionary key; undefined until the dictionary is loaded. */
export function useLabel(code: string, key: () => string | number | undefined) {
  const { rows } = useRows(() => dictionary(code))
  return computed(() => rows.value?.find(({ dictKey }) => dictKey === String(key()))?.dictValue)
}
