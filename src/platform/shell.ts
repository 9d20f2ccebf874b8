import { watch } from 'vue'
import { isPhone, systemName } from './native'
import { backKey, current } from './pages'

/** iPhones have no back key: users swipe from the left edge. */
function swipeBack() {
  let start: Touch | undefined
  addEventListener('touchstart', ({ touches }) => (start = touches.length === 1 ? touches[0] : undefined))
  addEventListener('touchend', ({ changedTouches: [end] }) => {
    if (!start || !end || start.clientX > 24) return
    const [across, along] = [end.clientX - start.clientX, Math.abs(end.clientY - start.clientY)]
    if (across > 80 && across > 2 * along) void backKey(() => {})
  })
}

/** Connects the native app's back key, keyboard and splash screen. */
export async function openShell() {
  if (!isPhone) return
  const { App } = await import('@capacitor/app')
  const { SplashScreen } = await import('@capacitor/splash-screen')
  await App.addListener('backButton', () =>
    // Ends a video's full screen first. Pages that put the whole app in full screen close at once.
    document.querySelector(':fullscreen:not(:root)') ? document.exitFullscreen?.() : backKey(App.minimizeApp),
  )
  if (systemName === 'ios') swipeBack()
  // The keyboard makes the page smaller. iPhones say that it is there before they do so.
  let height = innerHeight
  addEventListener('resize', () => {
    // Who closes the keyboard may have scrolled on.
    if (innerHeight < height) document.activeElement?.scrollIntoView({ block: 'nearest' })
    height = innerHeight
  })
  if (!current()) await new Promise((resolve) => watch(current, resolve, { once: true, flush: 'post' }))
  await SplashScreen.hide()
}
