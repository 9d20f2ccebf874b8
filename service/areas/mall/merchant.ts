import { Mall, type RefundVO } from '../../../src/api/mall.ts'
import { leStatus } from '../../../src/api/mallOrders.ts'
import { secondsLeft } from '../../../src/utils/secondsLeft.ts'
import { need, now, post, Refusal, staffReview, type World } from '../../kit.ts'
import { walletOf } from '../../wallet.ts'
import { enter, offering, payWays, type Order } from './orderRecords.ts'
import { movePoints, pointsFor } from './points.ts'

/** The merchant sends what was paid after a minute, in which the money can be asked back. */
export function sendSoon(order: Order) {
  const parcel = { logisticsCompany: '顺丰', logisticsNo: `SF${order.orderNo.slice(-10)}` }
  const send = () => leStatus(order) === 'WAIT_SHIP' && enter(order, 'WAIT_RECEIVE', parcel)
  setTimeout(send, 60_000).unref()
}

/** He looks at a request unless it was taken back; what has "驳回" in it he refuses. */
function ask(order: Order, text = '', agree: () => void, refuse: () => void) {
  const asked = leStatus(order)
  staffReview(text, (reason) => leStatus(order) === asked && (reason ? refuse() : agree()))
}
const keepGoods = (order: Order) => enter(order, 'FAIL_SALESRETURN', { refundGoodsRemark: '商家拒绝:影响二次销售' })

/** Only what came from the wallet goes back there. */
function payBack(world: World, { userId, payWay, goodsPrice }: Order) {
  if (payWay === payWays.wallet) walletOf(world, userId).total += goodsPrice
}

post(Mall.applyRefundAmount, (call) => {
  const order = offering(call, 'btnRefund')
  enter(order, 'WAIT_REFUND', { applyRefundFeeTime: now() })
  const agree = () => {
    enter(order, 'SUCCESS_REFUND', { refundFeeSuccessTime: now() })
    payBack(call.world, order)
  }
  const refuse = () => enter(order, 'FAIL_REFUND', { refundFeeRemark: '商家拒绝:商品已经出库' })
  ask(order, (call.input as RefundVO).refundGoodsReason, agree, refuse)
})
post(Mall.cancelApplyRefundAmount, (call) => {
  const order = offering(call, 'btnRevocaRefund')
  enter(order, 'WAIT_SHIP')
  sendSoon(order)
})

post(Mall.applyLogisticsRefund, (call) => {
  const order = offering(call, 'btnSalesReturn')
  enter(order, 'WAIT_SALESRETURN', { applyRefundGoodsTime: now() })
  const agree = () => enter(order, 'CONSENT_SALESRETURN', { agreeGoodsTime: now() })
  ask(order, (call.input as RefundVO).refundGoodsReason, agree, () => keepGoods(order))
})
post(Mall.cancelApplyRefundGoods, (call) => {
  const order = offering(call, 'btnRevocaSalesReturn')
  enter(order, order.finishStatus ? 'COMPLETED' : 'WAIT_RECEIVE')
})

post(Mall.logisticsRefundSend, (call) => {
  const order = offering(call, 'btnSend')
  if (!secondsLeft(order)) throw new Refusal('已经超过寄回期限')
  const { logisticsCompany, logisticsNo } = need(call.input, { logisticsCompany: '快递公司', logisticsNo: '快递单号' })
  enter(order, 'WAIT_MERCHANT', {
    refundGoodsLogisticsCompany: logisticsCompany,
    refundGoodsLogisticsNo: logisticsNo,
  })
  const agree = () => {
    enter(order, 'SUCCESS_SALESRETURN', { refundGoodsSuccessTime: now() })
    payBack(call.world, order)
    const { userId, goodsPrice, finishStatus } = order
    if (finishStatus) movePoints(call.world, { userId, busType: 3, total: pointsFor(goodsPrice) })
  }
  ask(order, logisticsCompany, agree, () => keepGoods(order))
})
