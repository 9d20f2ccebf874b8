import { copy } from './device'
import { toast } from './dialogs'
import { isPhone, systemName } from './native'

export interface Shared {
  title: string
  text: string
  url: string
}

/** Opens the share sheet, or copies the address where there is none. Rejects when the user cancels. */
export async function share(shared: Shared): Promise<unknown> {
  // On iPhones, WeChat refuses an address that comes with a text.
  const content = systemName === 'ios' ? { url: shared.url } : shared
  if (isPhone) return (await import('@capacitor/share')).Share.share(content)
  if (navigator.share) return navigator.share(shared)
  if (await copy(shared.url)) toast('链接已复制')
}
