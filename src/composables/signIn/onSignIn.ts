import { watch } from 'vue'
import { usePage } from '@/platform/pages'
import { useSession } from '@/store/session'

/** When somebody has signed in since the page was shown last; `first` when that was to a visitor. */
export function onSignIn(action: (first: boolean) => unknown) {
  const session = useSession()
  let { person } = session
  function look(shown: boolean) {
    if (!shown || session.person === person) return
    const first = !person
    person = session.person
    if (person) void action(first)
  }
  watch(usePage().visible, look, { flush: 'post' })
}
