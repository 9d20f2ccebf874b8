import { reactive, type Reactive } from 'vue'

/**
 * State that pages share, created at its first use, when the phone's storage has been loaded. Vue's `reactive` is all it
 * needs; Pinia would only add to the code that every phone loads first.
 */
export function store<Shared extends object>(make: () => Shared) {
  let shared: Reactive<Shared> | undefined
  return () => (shared ??= reactive(make()))
}
