import type { MallOrderVO } from '@/api/mall'
import { leStatus, orderOptions, type OrderButton, type OrderOption } from '@/api/mallOrders'
import { once } from '@/composables/actions/once'
import { confirm, toast } from '@/platform/dialogs'
import { open } from '@/platform/pages'
import { $http, isOK, toastNetworkError } from '@/utils/request'
import { secondsLeft } from '@/utils/secondsLeft'
import { openGoods } from '../goods/openGoods'
import { openReview } from '../reviews/openReview'

interface Settings {
  /** The page counts down the time for returning goods, and "已寄回" ends with it. */
  hasCountdown?: boolean
  /** Runs after an action. `isGone`: the order has been deleted. */
  after?: (isGone: boolean) => unknown
}

/** Handles the buttons of an order, in the list and on its own page. */
export function useOrderActions({ hasCountdown, after }: Settings = {}) {
  const openRefund = (order: MallOrderVO) => {
    const { goodsName, goodsPrice, thumbnail, orderNo, sku } = order
    const data = JSON.stringify({ leStatus: leStatus(order), goodsName, goodsPrice, thumbnail, orderNo, sku })
    return open('pages/mall/my/order/exchangePurchase/exchangePurchase', { data })
  }
  const actions: { [button in OrderButton]?: (order: MallOrderVO) => unknown } = {
    btnRefund: openRefund,
    btnSalesReturn: openRefund,
    btnSend: (order) =>
      hasCountdown && !secondsLeft(order) ? toast('你已经超时了，不能退回商品了') : openRefund(order),
    btnPay(order) {
      if (order.onOff === 0) return open('pages/mall/home/Error/index')
      if (!secondsLeft(order)) return toast('您的订单已超时，请重新下单')
      return open('pages/mall/my/order/CashierDesk/CashierDesk', { data: order.orderNo })
    },
    btnBuyAgain: ({ goodsId: id, goodsNature }) => openGoods({ id, goodsNature }),
  }

  const { run: act, busy } = once(async (button: OrderButton, order: MallOrderVO) => {
    const { ask, call }: OrderOption = orderOptions[button]
    if (!call) return actions[button]?.(order)
    if (!(await confirm({ text: ask }))) return
    const answer = await $http.post(call, { orderNo: order.orderNo }).catch(toastNetworkError)
    // Also after errors: an earlier request may have succeeded.
    await after?.(isOK(answer) && button === 'btnDelete')
  })

  return { act, busy, review: openReview }
}
