import { ref } from 'vue'
import { BankingCenter } from '@/api/bankingCenter'
import { once } from '@/composables/actions/once'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { dial } from '@/platform/device'
import { toast } from '@/platform/dialogs'
import { $http, isOK } from '@/utils/request'

/** The first tap shows the provider's phone number, the next one calls it. */
export function useProvider(providerId: () => string | undefined) {
  const phone = ref('')
  const { run: loadPhone, busy } = once(async () => {
    const answer = await $http.get(BankingCenter.productLook, { providerId: providerId() })
    if (!isOK(answer)) return
    phone.value = answer.data?.contactPhone ?? ''
    if (!phone.value) toast('对方没有留下电话')
  })
  const showPhone = requireLogin(loadPhone)
  return { phone, busy, contact: () => (phone.value ? dial(phone.value) : showPhone()) }
}
