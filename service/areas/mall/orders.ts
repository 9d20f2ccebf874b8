/*
 * Carries mall orders from checkout to review. Checkout turns the sent items into stored orders
 * and lowers the stock; the later handlers look an order up again and change it, and cancelling
 * gives the stock back. Goods paid with points leave for `orderExchange` before anything is stored
 * here. The order list and the tab counts share one filter, `isListed`.
 */
import { Mall, type MallOrderVO, type OrderItemVO } from '../../../src/api/mall.ts'
import { leStatus, MallOrderStatus, mayReview } from '../../../src/api/mallOrders.ts'
import { own, signedIn } from '../../accounts.ts'
import { get, need, newId, now, one, page, post, Refusal, type Call } from '../../kit.ts'
import { addresses, cart } from './cart.ts'
import { find, orderAllowing, orderOf, orders, ownOrders, setState, type Order } from './orderRecords.ts'
import { movePoints, orderExchange, pointsFor } from './points.ts'
import { commentsOn, goodsOf, skuOf } from './shelf.ts'

post(Mall.orderCreate, (call) => {
  const { world, input } = call
  const { userId } = signedIn(call)
  const { addressId, invoice } = need(input, { addressId: '收货地址' })
  const address = one(own(call, addresses(world)), addressId, '收货地址不存在')
  const items: OrderItemVO[] = input.items ?? []
  // A missing `goodsSum` compares as false, so it is refused just like 0 or 100.
  if (!items.length || !items.every(({ goodsSum }) => goodsSum >= 1 && goodsSum <= 99))
    throw new Refusal('请选择需要购买的商品')
  if (items[0]!.goodsNature === 3) return orderExchange(call, items[0]!)

  // Shared by the orders of this checkout, so that payment can find them together.
  const combinedSn = newId()
  // All or nothing: checks every item before taking the first one from stock.
  const lines = items.map(({ skuId, goodsSum }) => ({ ...skuOf(world, skuId, goodsSum), goodsSum }))
  for (const line of lines) {
    line.sku.stock -= line.goodsSum
    const kept = invoice && { id: newId(), ...invoice }
    orders(world).unshift({ ...orderOf(userId, line, address), combinedSn, invoice: kept })
  }
  for (const row of own(call, cart(world)))
    if (items.some(({ cartId }) => cartId === row.id)) cart(world).splice(cart(world).indexOf(row), 1)
  return { combinedSn }
})

/** The tabs of the order page, by number. */
const isListed = (status: unknown) => (order: Order) => {
  const state = leStatus(order)
  // Tab 5 gathers the states that have a `back` entry. For the others, 2 gives index 1, WAIT_SHIP,
  // while 0, nothing or a non-number lists everything.
  if (Number(status) === 5) return !!state && 'back' in MallOrderStatus[state]
  return !Number(status) || state === ['WAIT_PAY', 'WAIT_SHIP', 'WAIT_RECEIVE', 'CANCEL'][Number(status) - 1]
}
const listedOrders = (call: Call, status: unknown) => ownOrders(call).filter(isListed(status))
export const countOrders = (call: Call, status: number) => listedOrders(call, status).length

const shownOrder = (order: Order): MallOrderVO & { combinedSn?: undefined } => ({ ...order, combinedSn: undefined })
get(Mall.orderList, (call) => page(listedOrders(call, call.input.status), call.input, shownOrder))
get(Mall.orderInfo, (call) => {
  const order = ownOrders(call).find(({ orderNo }) => orderNo === call.input.orderNo)
  if (!order) throw new Refusal('订单不存在')
  return shownOrder(order)
})

post(Mall.orderCancel, (call) => {
  // This check has to come first: the stock is returned without a further test, so a second cancel
  // let through would add it twice.
  const order = orderAllowing(call, 'btnCanCel')
  setState(order, 'CANCEL', { cancelTime: now() })
  const sku = goodsOf(call.world, order.goodsId).skus.find(({ id }) => id === order.skuId)
  if (sku) sku.stock += order.goodsSum
})

post(Mall.confirmLogisticstake, (call) => {
  const order = orderAllowing(call, 'btnService')
  setState(order, 'COMPLETED', { finishStatus: 1 })
  movePoints(call.world, { userId: order.userId, busType: 1, total: pointsFor(order.goodsPrice) })
})

/** A completed order can be deleted too, from the user's reviews. */
post(Mall.orderDelete, (call) => {
  const order = find(call)
  // `finishStatus` is set when the goods are received; without it the order's state must allow
  // deletion.
  if (!order.finishStatus) orderAllowing(call, 'btnDelete')
  orders(call.world).splice(orders(call.world).indexOf(order), 1)
})

get(Mall.orderComment, (call) => {
  const { commentStatus = '' } = call.input
  // Reviewed orders and those open to review. A missing `commentStatus` counts as 0, so asking for
  // 0 gives those still to be reviewed.
  const rows = ownOrders(call)
    .filter((order) => order.commentStatus || mayReview(order))
    .filter((order) => commentStatus === '' || Number(commentStatus) === (order.commentStatus ?? 0))
  // The stored price covers the whole quantity: 3000 for 3 pieces is shown as 1000.
  return page(rows, call.input, (order) => ({ ...order, goodsPrice: order.goodsPrice / order.goodsSum }))
})

post(Mall.orderCommentCreate, (call) => {
  const { avatar, name = '' } = signedIn(call)
  const order = find(call)
  const userName = `${name.slice(0, 1)}**`
  const { commentStart, commentText, image } = need(call.input, { commentStart: '评分' })
  if (!mayReview(order)) throw new Refusal('现在不能评价这件商品')
  const comment = { avatar, userName, commentStart, commentText, image, field: order.sku, createTime: now() }
  // The order and the product's comment list hold the same object, so a later change to it shows
  // in both.
  Object.assign(order, { commentStatus: 1, goodsComments: [comment] })
  commentsOn(call.world, goodsOf(call.world, order.goodsId)).unshift(comment)
})
