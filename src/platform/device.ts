import { toast } from './dialogs'
import { isPhone } from './native'

export { systemName } from './native'

/** Between two numbers. A mere blank counts if a whole number follows it, because people also write "138 0013 8000". */
const nextNumber = /[^\d\s()+\p{Pd}]+|\s(?=[01]\d{2,3}\p{Pd}?\d{7})/u

/**
 * Opens the phone's dialler with the first number in the text; others or an extension may follow. A text with "*" or "#" may
 * be an order to the phone, such as to forward all calls.
 */
export function dial(text: string) {
  const plain = text.normalize('NFKC')
  const parts = /[*#]/.test(plain) ? [] : plain.split(nextNumber)
  const number = parts.map((part) => part.replace(/[^\d+-]/g, '')).find(({ length }) => length > 4)
  if (!number) return toast('这个号码不能拨打')
  location.assign(`tel:${number}`)
  // Most computers have no dialler, but their users have a phone.
  if (matchMedia('(pointer: fine)').matches) toast(text, { ms: 9000 })
}

/** Returns false when the clipboard is not accessible. */
export async function copy(text: string): Promise<boolean> {
  try {
    if (isPhone) await (await import('@capacitor/clipboard')).Clipboard.write({ string: text })
    else await navigator.clipboard.writeText(text)
    return true
  } catch {
    return false
  }
}

/** 'wifi', 'cellular', 'none' or 'unknown', as in many browsers. */
export async function networkType(): Promise<string> {
  if (isPhone) return (await (await import('@capacitor/network')).Network.getStatus()).connectionType
  const { connection } = navigator as { connection?: { type?: string } }
  return navigator.onLine ? (connection?.type ?? 'unknown') : 'none'
}

/** "weix" in WeChat's browser, which can't open other payment apps. */
export const browserType = navigator.userAgent.includes('MicroMessenger') ? 'weix' : ''
