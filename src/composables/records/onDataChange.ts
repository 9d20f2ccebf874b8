import { watch } from 'vue'
import { usePage } from '@/platform/pages'
import { lastChange } from '@/utils/request'

/** Runs after another page has changed data at the service: at once, or when this page is shown again. */
export function onDataChange(action: () => unknown) {
  const page = usePage()
  let known = lastChange.value
  watch([page.visible, lastChange], () => {
    if (!page.visible.value || known === lastChange.value) return
    known = lastChange.value
    if (known.page !== page) void action()
  })
}
