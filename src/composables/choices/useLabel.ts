import { computed } from 'vue'
import { dictionary } from './dictionaries'
import { useRows } from '@/composables/records/useRecord'

/** The text of a key in a dictionary, once that is there. */
export function useLabel(code: string, key: () => string | number | undefined) {
  const { rows } = useRows(() => dictionary(code))
  return computed(() => rows.value?.find(({ dictKey }) => dictKey === String(key()))?.dictValue)
}
