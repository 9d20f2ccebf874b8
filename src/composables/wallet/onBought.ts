import { shallowRef, watch } from 'vue'
import { usePage, type Page } from '@/platform/pages'

const last = shallowRef<{ page?: Page }>({})

/** Something was bought on this page, or may have been: the answer to a payment can be lost. */
export const tellBought = (page: Page) => void (last.value = { page })

/** When something was bought on another page: at once, or when one comes back to this one. */
export function onBought(action: () => unknown) {
  const page = usePage()
  let known = last.value
  watch([page.visible, last], () => {
    if (!page.visible.value || known === last.value) return
    known = last.value
    if (known.page !== page) void action()
  })
}
