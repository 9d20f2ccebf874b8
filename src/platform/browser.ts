import { isPhone } from './native'

export function isWebAddress(url: string) {
  try {
    return ['http:', 'https:'].includes(new URL(url).protocol)
  } catch {
    return false
  }
}

/** Shows a web address outside the app. False when it is none, or the system did not open it. */
export async function openOutside(url: string): Promise<boolean> {
  if (!isWebAddress(url)) return false
  if (!isPhone) {
    const opened = window.open(url)
    if (opened) opened.opener = null
    return !!opened
  }
  const { Browser } = await import('@capacitor/browser')
  return Browser.open({ url }).then(
    () => true,
    () => false,
  )
}

/**
 * Shows a web address in the phone's own in-app browser, until the person closes it: a frame takes no plain http there,
 * and many sites refuse one. False at once where there is no such browser.
 */
export async function browseInApp(url: string): Promise<boolean> {
  if (!isPhone) return false
  const { Browser } = await import('@capacitor/browser')
  const closed = new Promise<void>((resolve) => void Browser.addListener('browserFinished', resolve))
  const opened = await Browser.open({ url }).then(
    () => true,
    () => false,
  )
  if (opened) await closed
  return opened
}
