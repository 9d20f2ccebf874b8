import type { Ref } from 'vue'
import { returnFocus } from '@/platform/focus'
import { onBack } from '@/platform/pages'

/** Makes the back button close an open sheet instead of the page. */
export function closeOnBack(shown: Ref<boolean>) {
  returnFocus(shown)
  onBack((by) => {
    if (by !== 'user' || !shown.value) return
    shown.value = false
    return false
  })
}
