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
