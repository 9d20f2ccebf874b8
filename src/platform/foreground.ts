import { onScopeDispose } from 'vue'

const follow = (state: DocumentVisibilityState) => (action: () => void) => {
  const look = () => document.visibilityState === state && action()
  document.addEventListener('visibilitychange', look)
  onScopeDispose(() => document.removeEventListener('visibilitychange', look))
}

/** Each time the app comes back to the front, as long as the component lives that asks for it. */
export const onForeground = follow('visible')
/** Each time it leaves the front. */
export const onBackground = follow('hidden')
