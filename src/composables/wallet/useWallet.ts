import { shallowRef } from 'vue'
import { $api, type WalletVO } from '@/api/global'
import { $http } from '@/utils/request'

/** The user's wallet. `read` loads it and returns whether that worked. */
export function useWallet() {
  const wallet = shallowRef<WalletVO>()
  let latest = 0

  async function read() {
    const own = ++latest
    const answer = await $http.get($api.moneyDetail)
    if (own === latest && answer?.data) wallet.value = answer.data
    return !!answer?.data
  }
  return { wallet, read }
}
