import { watch } from 'vue'
import { usePage } from '@/platform/pages'
import { useSession } from '@/store/session'

/** Runs after a sign-in, also in another browser window. `wasVisitor`: nobody was signed in before. */
export function onSignIn(action: (wasVisitor: boolean) => unknown) {
  const session = useSession()
  let { person } = session
  const { visible } = usePage()
  function check() {
    if (!visible.value || session.person === person) return
    const wasVisitor = !person
    person = session.person
    if (person) void action(wasVisitor)
  }
  watch([visible, () => session.person], check, { flush: 'post' })
}
