import { ref, watch } from 'vue'
import { usePage } from '@/platform/pages'
import { lastChange } from '@/utils/request'

/**
 * Runs after another page has changed data at the service, or the service has refused a change of this page: at once, or when
 * this page is shown again.
 */
export function onDataChange(action: () => unknown) {
  const page = usePage()
  const isOutdated = ref(false)
  watch(lastChange, ({ page: by, refused }) => (isOutdated.value ||= refused || by !== page), { flush: 'sync' })
  watch([page.visible, isOutdated], () => {
    if (!page.visible.value || !isOutdated.value) return
    isOutdated.value = false
    void action()
  })
}
