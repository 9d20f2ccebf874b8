import { copy } from './device'
import { toast } from './dialogs'
import { isPhone } from './native'

export interface Shared {
  title: string
  text: string
  url: string
}

/** Opens the share sheet, or copies the address where there is none. Rejects when the user cancels. */
export async function share(shared: Shared): Promise<unknown> {
  if (isPhone) return (await import('@capacitor/share')).Share.share(shared)
  if (navigator.share) return navigator.share(shared)
  if (await copy(shared.url)) toast('链接已复制')
}
