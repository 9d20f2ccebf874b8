import { isPhone } from './native'

/** Opens a web address in the phone's own browser. Only http and https; anything else stays closed. */
export async function openOutside(url: string) {
  if (!/^https?:\/\//i.test(url)) return
  if (!isPhone) return void open(url, '_blank', 'noopener')
  const { Browser } = await import('@capacitor/browser')
  await Browser.open({ url })
}
