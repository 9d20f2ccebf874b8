import { $base } from '@/config/base'
import { alert, confirm, toast } from '@/platform/dialogs'
import { back, below, usePage } from '@/platform/pages'

/** How a form that was sent ends: the person is told, then the page below stands again. */
export function useFormEnd() {
  const { close, later } = usePage()
  /** Known from the start: the person may be back there before the answer. */
  const under = below<{ callback(): unknown }>()
  return {
    /** The page below shows at once what came of it. */
    async toastSaved(text: string) {
      toast(text)
      under?.callback?.()
      await later(1500, back)
    },
    /** Either answer goes back. */
    async tellSuccess(text: string) {
      await confirm({ title: '温馨提示', text })
      await close()
    },
    /** It waits for the staff. */
    async tellSent(text: string) {
      const asked = `${text}，我们将尽快审核！如有疑问请联系客服`
      await alert({ title: '温馨提示！', text: asked, phone: $base.hotline })
      await close()
    },
  }
}
