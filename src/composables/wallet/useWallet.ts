import { shallowRef } from 'vue'
import { $api, type WalletVO } from '@/api/global'
import { $http } from '@/utils/request'

/** The user's wallet as `read` last found it; of several readings the newest counts. */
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
