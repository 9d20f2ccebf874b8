import { onScopeDispose } from 'vue'

const onVisibility = (state: DocumentVisibilityState) => (action: () => void) => {
  const check = () => document.visibilityState === state && action()
  document.addEventListener('visibilitychange', check)
  onScopeDispose(() => document.removeEventListener('visibilitychange', check))
}

/** Runs each time the user returns to the app, until the component unmounts. */
export const onForeground = onVisibility('visible')
/** Runs each time the user leaves the app, until the component unmounts. */
export const onBackground = onVisibility('hidden')
