import { $base } from '@/config/base'
import { alert, confirm, toast } from '@/platform/dialogs'
import { back, usePage } from '@/platform/pages'

/** After a successful submit: shows a message, then returns to the page below. */
export function useFormEnd() {
  const page = usePage()
  async function closeAfter(reading: Promise<unknown>) {
    page.isDone = true
    await reading
    await page.close()
  }
  return {
    closeAfter,
    async toastSaved(text: string) {
      toast(text)
      await page.later(1500, back)
    },
    tellSuccess: (text: string) => closeAfter(confirm({ title: '温馨提示', text })),
    /** For forms that the staff has to approve. */
    tellUnderReview: (text: string) =>
      closeAfter(
        alert({ title: '温馨提示！', text: `${text}，我们将尽快审核！如有疑问请联系客服`, phone: $base.hotline }),
      ),
  }
}
