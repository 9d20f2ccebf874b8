import { watch } from 'vue'
import { useHandOver } from '@/store/handOver'

/** Puts what a picker or editor page hands back into the form's own fields. */
export function takeFields(form: Record<string, unknown>, from: 'newArchives' | 'titleLevel' = 'newArchives') {
  const handOver = useHandOver()
  watch(
    () => handOver[from],
    ({ key, value, key1, value1 }) => {
      if (key) form[key] = value
      if (key1) form[key1] = value1
    },
  )
}
