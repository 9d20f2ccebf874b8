import { ref, watch } from 'vue'
import { usePage } from '@/platform/pages'

const purchases = ref(0)
/** Something is the user's now, or may be: the answer to a payment can be lost. */
export const tellBought = () => void purchases.value++

/** When something was bought on a page above. */
export function onBought(action: () => unknown) {
  const { visible } = usePage()
  let known = purchases.value
  watch(visible, (shown) => {
    if (!shown) known = purchases.value
    else if (known !== purchases.value) void action()
  })
}
