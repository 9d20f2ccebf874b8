import { $api } from '@/api/global'
import { once } from '@/composables/actions/once'
import { alert, loading } from '@/platform/dialogs'
import { useSession } from '@/store/session'
import { unsettled } from '@/store/unsettled'
import { $http, outcomeOf } from '@/utils/request'

export interface Purchase {
  /** It is only credited while this user is signed in. */
  userId?: string
  /** Apple's receipt. */
  payload: string
  orderNo: string
}

/** Purchases that the service has neither credited nor rejected. */
export const pendingPurchases = unsettled<Purchase>('pendingPurchases', ({ orderNo }) => orderNo)

/** Credits the user's purchases. Shared by all pages, so that leaving and coming back doesn't send a second request. */
export const { run: creditPurchases } = once(async (succeed: () => unknown) => {
  for (const bought of pendingPurchases.own()) {
    const { userId, payload, orderNo } = bought
    if (userId !== useSession().userId) return
    const call = $http.post($api.iosQueryOrder, { payload, orderNo })
    const { answer, isDone } = await outcomeOf(call.finally(loading('支付查询中')))
    // An expired session, or too many requests, say nothing about the purchase.
    if (isDone === undefined || [401, 429].includes(Number(answer?.code)))
      return alert({ text: '已付款，还没有到账。网络恢复后再打开充值页即可，不必重新付款' })
    pendingPurchases.remove(bought)
    if (isDone) await succeed()
  }
})
