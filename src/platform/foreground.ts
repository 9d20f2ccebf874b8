/** Each time the app comes back to the front. */
export const onForeground = (action: () => void) =>
  document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && action())
