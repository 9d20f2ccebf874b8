import { nextTick, watch } from 'vue'
import { usePage } from '@/platform/pages'
import { lastSent } from '@/utils/request'

/** When another page has sent something, which may show here: at once, or when one comes back to this one. */
export function onSent(action: () => unknown) {
  const page = usePage()
  let known = lastSent.value
  watch([page.visible, lastSent], async () => {
    if (!page.visible.value || known === lastSent.value) return
    known = lastSent.value
    // After what the page itself asks for on the way back.
    await nextTick()
    if (known.page !== page) await action()
  })
}
