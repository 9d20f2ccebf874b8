import { isPhone } from './native'

export function isWebAddress(url: string) {
  try {
    return ['http:', 'https:'].includes(new URL(url).protocol)
  } catch {
    return false
  }
}

/** Opens a web page in the system's browser. Returns false when that failed. Phones need addresses without Chinese letters. */
export async function openOutside(url: string): Promise<boolean> {
  if (!isWebAddress(url)) return false
  if (!isPhone) {
    const opened = window.open(url)
    if (opened) opened.opener = null
    return !!opened
  }
  // Otherwise an empty page would wait above the app.
  if (/^(apps|itunes)\.apple\.com$/.test(new URL(url).host)) {
    location.assign(url)
    return true
  }
  const { Browser } = await import('@capacitor/browser')
  return Browser.open({ url: new URL(url).href }).then(
    () => true,
    () => false,
  )
}

/**
 * Opens a web page in the phone's in-app browser and waits until the user closes it. Frames can't show plain http pages,
 * nor the many sites that forbid it. Returns false in a browser. `wasOpen`: the phone has dropped the app meanwhile, and the
 * user is back.
 */
export async function browseInApp(url: string, wasOpen: boolean): Promise<boolean> {
  if (!isPhone || wasOpen) return isPhone
  const { Browser } = await import('@capacitor/browser')
  const closed = new Promise<void>((resolve) => {
    void Browser.addListener('browserFinished', resolve)
    // Android closes it without a word when the user comes back by the app's icon.
    document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && resolve())
  })
  const opened = await Browser.open({ url: new URL(url).href }).then(
    () => true,
    () => false,
  )
  if (opened) await closed
  return opened
}
