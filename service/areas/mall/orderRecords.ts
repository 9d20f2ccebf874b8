import type { AddressVO, MallOrderVO, SkuVO } from '../../../src/api/mall.ts'
import { buttonsOf, MallOrderStatus, type OrderButton } from '../../../src/api/mallOrders.ts'
import { own } from '../../accounts.ts'
import { need, newId, now, records, Refusal, seedId, type Call } from '../../kit.ts'
import type { Goods } from '../../seeds/goods.ts'
import { seedOrders } from '../../seeds/mallOrders.ts'
import { addresses } from './cart.ts'

export interface Order extends MallOrderVO {
  userId: string
  /** Shared by all orders of one checkout. */
  combinedSn?: string
  payWay?: number
}

/** Payment methods that the service settles itself. */
export const payWays = { points: 7, wallet: 9 }

const codesOf: Record<MallOrderStatus, { codes: string[] }> = MallOrderStatus

/** Moves an order to a state and sets further fields. A refused request is only marked by its flag. */
export function setState(order: Order, state: MallOrderStatus, fields: Partial<Order> = {}) {
  order.refundFeeStatus = state === 'FAIL_REFUND' ? 2 : 0
  order.refundGoodsStatus = state === 'FAIL_SALESRETURN' ? 2 : 0
  const [codes] = codesOf[state].codes
  const [payStatus, orderStatus, logisticsStatus] = codes?.split(',').map(Number) ?? []
  Object.assign(order, codes && { payStatus, orderStatus, logisticsStatus }, fields)
}

export interface Line {
  goods: Goods
  sku: SkuVO
  goodsSum: number
}
export const orderOf = (userId: string, { goods, sku, goodsSum }: Line, address: AddressVO): Order => ({
  orderNo: newId(),
  userId,
  payStatus: 0,
  orderStatus: 0,
  logisticsStatus: 0,
  onOff: 1,
  createTime: now(),
  goodsId: goods.id,
  skuId: sku.id,
  goodsName: goods.name,
  brand: goods.brand,
  thumbnail: sku.image ?? goods.thumbnail,
  goodsNature: goods.goodsNature,
  goodsSum,
  goodsPrice: sku.price * goodsSum,
  sku: sku.field,
  takeUser: address.name,
  takePhone: address.phone,
  takeRegion: address.regionValue,
  takeAddress: address.address,
})

/** Newest first. */
export const orders = records((world) => {
  const address = addresses(world)[0]!
  return seedOrders().map(({ state, fields, ...line }, i) => {
    const order = orderOf(address.userId, line, address)
    setState(order, state, { orderNo: seedId(`mall order ${i}`), ...fields })
    return order
  })
})

export const ownOrders = (call: Call) => own(call, orders(call.world))

/** Finds an order by its own number or by that of its checkout. */
export function find(call: Call) {
  const { orderNo } = need(call.input, { orderNo: '订单号' })
  const order = ownOrders(call).find((order) => [order.orderNo, order.combinedSn].includes(orderNo))
  if (!order) throw new Refusal('订单不存在')
  return order
}

/** The order, if its state allows the action. */
export function orderAllowing(call: Call, button: OrderButton) {
  const order = find(call)
  if (!buttonsOf(order).includes(button)) throw new Refusal('订单状态已变化，请刷新后再试')
  return order
}
