import { TalentCenter } from '@/api/talentCenter'
import { once } from '@/composables/actions/once'
import { confirm } from '@/platform/dialogs'
import { current, open } from '@/platform/pages'
import { useSession } from '@/store/session'
import { $http, isOK, rowsOf } from '@/utils/request'
import { requireLogin } from './requireLogin'

async function offerVerification() {
  const text = '您还没有认证的企业，是否立即去认证'
  if (await confirm({ title: '提示', text, confirmText: '立即认证' })) await open('pages/CompanyCenter/index')
}

/** Wraps an action that needs a verified company. Selects the user's first one if none is selected yet. */
export function requireCompany<Sent extends unknown[]>(action: (...sent: Sent) => unknown) {
  const { run } = once(async (...sent: Sent) => {
    const session = useSession()
    if (session.auditCompany.id) return action(...sent)
    const page = current()
    const { person } = session
    const answer = await $http.get(TalentCenter.auditCompany)
    if (!isOK(answer) || person !== session.person) return
    const [company] = rowsOf(answer.data)
    if (company) session.setCompany({ ...company })
    // `later` does nothing if the user has left the page meanwhile.
    await page?.later(0, () => (company ? action(...sent) : offerVerification()))
  })
  return requireLogin(run)
}
