import { computed } from 'vue'
import { useRows } from '@/composables/records/useRecord'
import { dictionary } from './dictionaries'

/** The text of a key in a dictionary, once that is there. */
export function useLabel(code: string, key: () => string | number | undefined) {
  const { rows } = useRows(() => dictionary(code))
  return computed(() => rows.value?.find(({ dictKey }) => dictKey === String(key()))?.dictValue)
}
