import { shallowRef } from 'vue'
import { $api, type WalletVO } from '@/api/global'
import { $http, quietly, requireData } from '@/utils/request'
import { settleRecharge } from './openPayments'

/** What is in the wallet, in fen. */
export async function readBalance(): Promise<number> {
  const { total = 0 } = requireData(await $http.get($api.moneyDetail, undefined, quietly))
  settleRecharge(total)
  return total
}

/** The user's wallet. `read` loads it and returns whether that worked. */
export function useWallet() {
  const wallet = shallowRef<WalletVO>()
  let latest = 0

  async function read() {
    const own = ++latest
    const answer = await $http.get($api.moneyDetail)
    if (own === latest && answer?.data) wallet.value = answer.data
    if (answer?.data) settleRecharge(answer.data.total ?? 0)
    return !!answer?.data
  }
  return { wallet, read }
}
