import type { Ref } from 'vue'
import { onBack } from '@/platform/pages'

/** An open sheet or panel takes the user's back; the page stays. */
export function closeOnBack(shown: Ref<boolean>) {
  onBack((by) => {
    if (by === 'page' || !shown.value) return
    shown.value = false
    return false
  })
}
