import { computed, type Ref } from 'vue'
import { withQuery } from '@/api/path'
import { TalentCenter, type ReleaseInfoVO } from '@/api/talentCenter'
import { once } from '@/composables/actions/once'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { dial } from '@/platform/device'
import { usePage } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'

/** The publisher's phone number. The service masks it until a signed-in user asks for it; `load` reloads the notice. */
export function useNoticePhone(notice: Ref<ReleaseInfoVO | undefined>, load: () => Promise<unknown>) {
  const phone = computed(() => notice.value?.koptUserVO?.phone ?? '')
  const hidden = computed(() => phone.value.includes('*'))

  async function unmask() {
    const { orderNo = '' } = notice.value ?? {}
    if (isOK(await $http.post(withQuery(TalentCenter.getRecruitPhone, { orderNo }), { orderNo }))) await load()
  }
  const { run: reveal, busy } = once(unmask)
  const { stays } = usePage()
  const { run: revealAndCall } = once(async () => {
    await unmask()
    if ((await stays()) && !hidden.value) dial(phone.value)
  })
  const call = () => (hidden.value ? requireLogin(revealAndCall)() : phone.value && dial(phone.value))
  return { hidden, busy, reveal: requireLogin(reveal), call }
}
