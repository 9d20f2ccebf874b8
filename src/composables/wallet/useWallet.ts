import { shallowRef } from 'vue'
import { $api } from '@/api/global'
import { ownRecord } from '@/composables/records/ownRecord'
import { isOK, quietly, requireData } from '@/utils/request'
import { settleRecharge } from './openPayments'

const load = ownRecord($api.moneyDetail)

/** What is in the wallet, in fen. */
export async function readBalance(): Promise<number> {
  const balance = Number(requireData(await load(quietly)).total ?? 0)
  settleRecharge(balance)
  return balance
}

/** The user's wallet. `read` loads it and returns whether that worked. */
export function useWallet() {
  const wallet = shallowRef<{ total: number; pwd?: boolean }>()
  let latest = 0

  async function read() {
    const own = ++latest
    const answer = await load()
    if (!isOK(answer)) return false
    const total = Number(answer.data.total ?? 0)
    if (own === latest) wallet.value = { ...answer.data, total }
    settleRecharge(total)
    return true
  }
  return { wallet, read }
}
