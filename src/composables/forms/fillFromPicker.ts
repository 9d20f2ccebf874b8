import { watch } from 'vue'
import { useHandOver } from '@/store/handOver'

/** Copies the value that a picker or editor page returns into the form. */
export function fillFromPicker(form: object, from: 'newArchives' | 'titleLevel' = 'newArchives') {
  const handOver = useHandOver()
  watch(
    () => handOver[from],
    ({ key, value, key1, value1 }) => Object.assign(form, key && { [key]: value }, key1 && { [key1]: value1 }),
  )
}
