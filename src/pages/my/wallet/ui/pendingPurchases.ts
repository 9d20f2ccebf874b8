import { $api } from '@/api/global'
import { once } from '@/composables/actions/once'
import { alert, loading } from '@/platform/dialogs'
import { storage } from '@/platform/storage'
import { useSession } from '@/store/session'
import { $http, isOK, isRefused } from '@/utils/request'

export interface Purchase {
  /** It is only credited while this user is signed in. */
  userId: string
  /** Apple's receipt. */
  payload: string
  orderNo: string
}

const key = 'pendingPurchases'
const all = () => storage.get<Purchase[]>(key) || []
const isOwn = ({ userId }: Purchase) => userId === (useSession().userId ?? '')

/** Purchases that the service has neither credited nor rejected. */
export const pendingPurchases = {
  own: () => all().filter(isOwn),
  add: (purchase: Purchase) => storage.set(key, [...all(), purchase]),
}

/** Credits the user's purchases. Shared by all pages, so that leaving and coming back doesn't send a second request. */
export const { run: creditPurchases } = once(async (succeed: () => unknown) => {
  for (const bought of pendingPurchases.own()) {
    if (!isOwn(bought)) return
    const { payload, orderNo } = bought
    const answer = await $http
      .post($api.iosQueryOrder, { payload, orderNo })
      .catch(() => undefined)
      .finally(loading('支付查询中'))
    if (!isOK(answer) && !isRefused(answer))
      return alert({ text: '已付款，还没有到账。网络恢复后再打开充值页即可，不必重新付款' })
    storage.set(
      key,
      all().filter((purchase) => purchase.orderNo !== orderNo),
    )
    if (isOK(answer)) await succeed()
  }
})
