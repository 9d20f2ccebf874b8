import { ref } from 'vue'
import { BankingCenter } from '@/api/bankingCenter'
import { once } from '@/composables/actions/once'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { dial } from '@/platform/device'
import { $http, isOK } from '@/utils/request'

/** The number of who offers a product: members see it at the first tap, and call it at the next. */
export function useProvider(providerId: () => string | undefined) {
  const phone = ref('')
  const { run: seePhone, busy } = once(async () => {
    const answer = await $http.get(BankingCenter.productLook, { providerId: providerId() })
    if (isOK(answer)) phone.value = answer.data?.contactPhone ?? ''
  })
  const see = requireLogin(seePhone)
  return { phone, busy, contact: () => (phone.value ? dial(phone.value) : see()) }
}
