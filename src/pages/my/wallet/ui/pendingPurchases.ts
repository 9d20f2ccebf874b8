import { $api } from '@/api/global'
import { once } from '@/composables/actions/once'
import { alert, loading } from '@/platform/dialogs'
import { storage } from '@/platform/storage'
import { useSession } from '@/store/session'
import { $http, isOK, isRefused } from '@/utils/request'

export interface Purchase {
  /** Who paid: nobody else is asked to have it credited. */
  userId: string
  /** The receipt. */
  payload: string
  orderNo: string
}

const key = 'pendingPurchases'
const all = () => storage.get<Purchase[]>(key) || []
const isOwn = ({ userId }: Purchase) => userId === (useSession().userId ?? '')

/** Purchases that were paid and neither credited nor refused. */
export const pendingPurchases = {
  own: () => all().filter(isOwn),
  add: (purchase: Purchase) => storage.set(key, [...all(), purchase]),
}

/** Has the user's purchases credited. It outlives the page: whoever leaves and comes back asks no second time. */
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
      all().filter((kept) => kept.orderNo !== orderNo),
    )
    if (isOK(answer)) await succeed()
  }
})
