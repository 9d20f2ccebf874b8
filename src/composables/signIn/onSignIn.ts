import { watch } from 'vue'
import { usePage } from '@/platform/pages'
import { useSession } from '@/store/session'

/** When somebody has signed in, on a page above or at another window; `first` when the page was a visitor's. */
export function onSignIn(action: (first: boolean) => unknown) {
  const session = useSession()
  let { person } = session
  const { visible } = usePage()
  function look() {
    if (!visible.value || session.person === person) return
    const first = !person
    person = session.person
    if (person) void action(first)
  }
  watch([visible, () => session.person], look, { flush: 'post' })
}
