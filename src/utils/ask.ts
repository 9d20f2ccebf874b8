import { $base } from '@/config/base'
import { alert, confirm } from '@/platform/dialogs'
import { back } from '@/platform/pages'

/** Before an owner's record goes for good. */
export const askDelete = () => confirm({ title: '确定删除？', text: '删除后信息将不能恢复，请确定！' })

/** The end of an owner's form: either answer goes back to the page below. */
export async function tellSuccess(text: string) {
  await confirm({ title: '温馨提示', text })
  await back()
}

/** What was sent waits for the staff; then back to the page below. */
export async function tellSent(text: string) {
  const asked = `${text}，我们将尽快审核！如有疑问请联系客服`
  await alert({ title: '温馨提示！', text: asked, phone: $base.hotline })
  await back()
}
