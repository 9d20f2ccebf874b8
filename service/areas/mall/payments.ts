/*
 * Takes payment for unpaid orders by points, wallet or the phone's payment app. `payable` gathers
 * the orders and their total, and `settle` then moves them to WAIT_SHIP. The wallet receives the
 * `paid` callback directly, while an app payment leaves it in `payments` until the notify address
 * is called with its id.
 */
import { Mall } from '../../../src/api/mall.ts'
import { leStatus, MallOrderStatus } from '../../../src/api/mallOrders.ts'
import { path } from '../../../src/api/path.ts'
import { secondsLeft } from '../../../src/utils/secondsLeft.ts'
import { personOf, signedIn } from '../../accounts.ts'
import { get, need, newId, now, post, records, Refusal, where, type Call, type World } from '../../kit.ts'
import { hearLater, sell, toPay, walletOf } from '../../wallet.ts'
import { shipSoon } from './merchant.ts'
import { find, ownOrders, payWays, setState, type Order } from './orderRecords.ts'
import { payExchange } from './points.ts'
import { buyLogsOf, goodsOf } from './shelf.ts'

/** The unpaid orders with this number: one order, or all of one checkout. */
function payable(call: Call) {
  const { orderNo, combinedSn } = find(call)
  // An order's own number pays just that order; a checkout number reaches the orders that share
  // it, and those no longer unpaid drop out.
  const asked = call.input.orderNo === orderNo ? { orderNo } : { combinedSn }
  const rows = where(ownOrders(call), asked).filter((order) => leStatus(order) === 'WAIT_PAY')
  const [first] = rows
  if (!first) throw new Refusal('订单已经支付或取消了')
  return { rows, price: rows.reduce((sum, { goodsPrice }) => sum + goodsPrice, 0), left: secondsLeft(first) }
}

get(Mall.orderfresh, (call) => {
  const { rows, price, left } = payable(call)
  const [, time] = MallOrderStatus.WAIT_PAY.limit
  const orderNo = rows.length === 1 ? rows[0]!.orderNo : call.input.orderNo
  // Counts the time used, not the time left: with a limit of 900 and 600 left it gives 300.
  return { orderNo, goodsPrice: price, timeout: time - left }
})

get(Mall.paypwdmanager, (call) => (walletOf(call.world, signedIn(call).userId).pwd ? { numPwd: '******' } : null))

/** A payment that is reported several times counts once. */
function settle(world: World, order: Order, payWay: number) {
  // Also skips an order cancelled while its payment was under way. Sales, purchase log and
  // shipping depend on this test, or a repeated report would count them again.
  if (leStatus(order) !== 'WAIT_PAY') return
  setState(order, 'WAIT_SHIP', { payTime: now(), payWay })
  const goods = goodsOf(world, order.goodsId)
  goods.salesSum += order.goodsSum
  const { name = '' } = personOf(world, order.userId) ?? {}
  buyLogsOf(world, goods).unshift({ name: `${name.slice(0, 1)}**`, buyTime: now(), sku: order.sku })
  shipSoon(order)
}

/** Payments requested from the phone's payment app. */
const payments = records(() => new Map<string, () => void>())
post(path<null>('/api/mall-pay-notify'), ({ world, input }) => hearLater(() => payments(world).get(input.payment)?.()))

post(Mall.orderPay, (call) => {
  const { orderNo, payWay } = need(call.input, { orderNo: '订单号', payWay: '支付方式' })
  // Point exchanges are kept outside the orders, so `payable` wouldn't find them.
  if (payWay === payWays.points) return payExchange(call, orderNo)
  const { rows, price, left } = payable(call)
  if (!left) throw new Refusal('订单已超时，请重新下单')
  const paid = () => rows.forEach((order) => settle(call.world, order, payWay))
  if (payWay === payWays.wallet)
    return sell(call, { price, isOver: () => rows.some(({ payStatus }) => payStatus), paid }).orderNo
  const payment = newId()
  payments(call.world).set(payment, paid)
  return toPay(`/api/mall-pay-notify?payment=${payment}`)
})
