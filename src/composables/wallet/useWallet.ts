import { shallowRef } from 'vue'
import { $api, type WalletVO } from '@/api/global'
import { $http, isOK, quietly, requireData } from '@/utils/request'
import { settleRecharge } from './openPayments'

// The service may have no record of a wallet that was never used.

/** What is in the wallet, in fen. */
export async function readBalance(): Promise<number> {
  const balance = Number(requireData(await $http.get($api.moneyDetail, undefined, quietly))?.total ?? 0)
  settleRecharge(balance)
  return balance
}

/** The user's wallet. `read` loads it and returns whether that worked. */
export function useWallet() {
  const wallet = shallowRef<WalletVO>()
  let latest = 0

  async function read() {
    const own = ++latest
    const answer = await $http.get($api.moneyDetail)
    if (!isOK(answer)) return false
    const { data = { total: 0 } } = answer
    if (own === latest) wallet.value = data
    settleRecharge(Number(data.total ?? 0))
    return true
  }
  return { wallet, read }
}
