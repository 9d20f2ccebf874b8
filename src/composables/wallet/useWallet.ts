import { shallowRef } from 'vue'
import { $api } from '@/api/global'
import { ownRecord } from '@/composables/records/ownRecord'
import { $http, quietly, requireData } from '@/utils/request'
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
  const wallet = shallowRef<{ total: number; pwd?: boolean }>()
  let latest = 0

  async function read() {
    const own = ++latest
    const answer = await ownRecord($api.moneyDetail)()
    if (!answer) return false
    const total = Number(answer.data.total ?? 0)
    if (own === latest) wallet.value = { ...answer.data, total }
    settleRecharge(total)
    return true
  }
  return { wallet, read }
}
