/*
 * Plays the merchant's part after payment: shipping, refunds and returns. A route first fetches
 * the order through `orderAllowing`, which refuses if the state doesn't offer the action, and then
 * moves it with `setState`. Requests that need an answer go on to `review`, which later runs one
 * of two callbacks.
 */
import { Mall, type RefundVO } from '../../../src/api/mall.ts'
import { leStatus } from '../../../src/api/mallOrders.ts'
import { secondsLeft } from '../../../src/utils/secondsLeft.ts'
import { need, now, post, Refusal, staffReview, type Call, type World } from '../../kit.ts'
import { walletOf } from '../../wallet.ts'
import { orderAllowing, payWays, setState, type Order } from './orderRecords.ts'
import { movePoints, pointsFor } from './points.ts'

/** The merchant ships a paid order after a minute; until then a refund can be requested. */
export function shipSoon(order: Order) {
  const parcel = { logisticsCompany: '顺丰', logisticsNo: `SF${order.orderNo.slice(-10)}` }
  // The state is checked when the timer fires, so an order with an open or granted refund is not
  // shipped. If two timers are pending, the second finds `WAIT_RECEIVE` and does nothing.
  const send = () => leStatus(order) === 'WAIT_SHIP' && setState(order, 'WAIT_RECEIVE', parcel)
  // `unref` keeps a waiting parcel from holding the process open.
  setTimeout(send, 60_000).unref()
}

/** The merchant answers a request unless it was withdrawn, and refuses one that contains "驳回". */
function review({ world }: Call, order: Order, text = '', agree: () => void, refuse: () => void) {
  // Remembers the state at the time of asking, so callers must set the waiting state before
  // calling `review`. If it has changed by the time of the answer, neither callback runs.
  const asked = leStatus(order)
  staffReview(world, text, (reason) => leStatus(order) === asked && (reason ? refuse() : agree()))
}
const keepGoods = (order: Order) => setState(order, 'FAIL_SALESRETURN', { refundGoodsRemark: '商家拒绝:影响二次销售' })

/** Returns the money to the wallet if it came from there. */
function refund(world: World, { userId, payWay, goodsPrice }: Order) {
  if (payWay === payWays.wallet) walletOf(world, userId).total += goodsPrice
}

post(Mall.applyRefundAmount, (call) => {
  const order = orderAllowing(call, 'btnRefund')
  setState(order, 'WAIT_REFUND', { applyRefundFeeTime: now() })
  const agree = () => {
    setState(order, 'SUCCESS_REFUND', { refundFeeSuccessTime: now() })
    refund(call.world, order)
  }
  const refuse = () => setState(order, 'FAIL_REFUND', { refundFeeRemark: '商家拒绝:商品已经出库' })
  review(call, order, (call.input as RefundVO).refundGoodsReason, agree, refuse)
})
post(Mall.cancelApplyRefundAmount, (call) => {
  const order = orderAllowing(call, 'btnRevocaRefund')
  setState(order, 'WAIT_SHIP')
  // The first timer may have passed during the request without shipping, so a new one is needed.
  shipSoon(order)
})

post(Mall.applyLogisticsRefund, (call) => {
  const order = orderAllowing(call, 'btnSalesReturn')
  setState(order, 'WAIT_SALESRETURN', { applyRefundGoodsTime: now() })
  const agree = () => setState(order, 'CONSENT_SALESRETURN', { agreeGoodsTime: now() })
  review(call, order, (call.input as RefundVO).refundGoodsReason, agree, () => keepGoods(order))
})
post(Mall.cancelApplyRefundGoods, (call) => {
  const order = orderAllowing(call, 'btnRevocaSalesReturn')
  // `finishStatus` tells whether receipt was confirmed before the return was requested, and so
  // which state to go back to.
  setState(order, order.finishStatus ? 'COMPLETED' : 'WAIT_RECEIVE')
})

post(Mall.logisticsRefundSend, (call) => {
  const order = orderAllowing(call, 'btnSend')
  // The state alone still allows sending after the deadline, so the time is checked separately.
  if (!secondsLeft(order)) throw new Refusal('已经超过寄回期限')
  const { logisticsCompany, logisticsNo } = need(call.input, { logisticsCompany: '快递公司', logisticsNo: '快递单号' })
  setState(order, 'WAIT_MERCHANT', {
    refundGoodsLogisticsCompany: logisticsCompany,
    refundGoodsLogisticsNo: logisticsNo,
  })
  const agree = () => {
    setState(order, 'SUCCESS_SALESRETURN', { refundGoodsSuccessTime: now() })
    refund(call.world, order)
    const { userId, goodsPrice, finishStatus } = order
    // Points move just for orders that had been completed before the return.
    if (finishStatus) movePoints(call.world, { userId, busType: 3, total: pointsFor(goodsPrice) })
  }
  // The company's name serves as the text to judge, so "驳回" in it brings a refusal.
  review(call, order, logisticsCompany, agree, () => keepGoods(order))
})
