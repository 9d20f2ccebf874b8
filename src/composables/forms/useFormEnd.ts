import { $base } from '@/config/base'
import { alert, confirm, toast } from '@/platform/dialogs'
import { back, usePage } from '@/platform/pages'

/** After a successful submit: shows a message, then returns to the page below. */
export function useFormEnd() {
  const { close, later } = usePage()
  return {
    async toastSaved(text: string) {
      toast(text)
      await later(1500, back)
    },
    async tellSuccess(text: string) {
      await confirm({ title: '温馨提示', text })
      await close()
    },
    /** For forms that the staff has to approve. */
    async tellUnderReview(text: string) {
      await alert({ title: '温馨提示！', text: `${text}，我们将尽快审核！如有疑问请联系客服`, phone: $base.hotline })
      await close()
    },
  }
}
