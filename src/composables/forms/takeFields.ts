import { watch } from 'vue'
import { useHandOver } from '@/store/handOver'

/** Puts what a picker or editor page hands back into the form's own fields. */
export function takeFields(form: object, from: 'newArchives' | 'titleLevel' = 'newArchives') {
  const handOver = useHandOver()
  watch(
    () => handOver[from],
    ({ key, value, key1, value1 }) => Object.assign(form, key && { [key]: value }, key1 && { [key1]: value1 }),
  )
}
