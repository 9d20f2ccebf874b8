import { onScopeDispose } from 'vue'

/** Each time the app comes back to the front, as long as the component lives that asks for it. */
export function onForeground(action: () => void) {
  const look = () => document.visibilityState === 'visible' && action()
  document.addEventListener('visibilitychange', look)
  onScopeDispose(() => document.removeEventListener('visibilitychange', look))
}
