import { reactive, type Reactive } from 'vue'

/** What pages share, made when the first of them asks: phones load what they kept before any page. */
export function store<Shared extends object>(make: () => Shared) {
  let shared: Reactive<Shared> | undefined
  return () => (shared ??= reactive(make()))
}
