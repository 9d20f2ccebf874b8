import { computed, ref } from 'vue'
import { once } from './once'

/** A mark that a tap sets or removes, such as a like. `isOn` shows the wish at once, and goes back if the service refuses. */
export function useMark(isSet: () => unknown, set: (wanted: boolean) => Promise<unknown>) {
  const wanted = ref(false)
  const { run, busy } = once(() => set((wanted.value = !isSet())))
  const isOn = computed(() => (busy.value ? wanted.value : !!isSet()))
  return { run, isOn }
}
