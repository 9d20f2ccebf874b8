import { watch } from 'vue'
import { isPhone } from './native'
import { backKey, current } from './pages'

/** What an installed app has around its pages: a back key, a keyboard that takes half of them, a start screen. */
export async function openShell() {
  if (!isPhone) return
  const { App } = await import('@capacitor/app')
  const { Keyboard } = await import('@capacitor/keyboard')
  const { SplashScreen } = await import('@capacitor/splash-screen')
  await App.addListener('backButton', () => backKey(App.minimizeApp))
  await Keyboard.addListener('keyboardDidShow', () => document.activeElement?.scrollIntoView({ block: 'nearest' }))
  if (!current()) await new Promise((drawn) => watch(current, drawn, { once: true, flush: 'post' }))
  await SplashScreen.hide()
}
