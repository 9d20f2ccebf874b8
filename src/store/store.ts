import { reactive, type Reactive } from 'vue'

/**
 * Creates shared state at its first use, after the phone's storage has been loaded. `reactive` is enough for that; Pinia
 * would only make the start slower.
 */
export function store<Shared extends object>(make: () => Shared) {
  let shared: Reactive<Shared> | undefined
  return () => (shared ??= reactive(make()))
}
