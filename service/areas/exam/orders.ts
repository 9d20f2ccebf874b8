/*
 * Keeps the orders for courses, live lessons and materials in one list per world, and registers
 * the same list, pay, cancel and delete routes for each kind. An order starts unpaid, then becomes
 * paid through the callback given to the wallet, or closed by a cancel. Other modules create
 * orders with `order` and ask `bought`, which counts paid orders only.
 */
import { courseGoods, Exam, type CourseGoods } from '../../../src/api/exam.ts'
import { caller, own, signedIn } from '../../accounts.ts'
import { get, newId, now, one, page, post, records, Refusal, remove, where, type Call } from '../../kit.ts'
import { seedOrders, type Order } from '../../seeds/courseOrders.ts'
import { sell } from '../../wallet.ts'

/**
 * The position in the array is the status number, so the order of the names must not change.
 */
export const [unpaid, closed, paid] = [0, 1, 2] as const

const orders = records(seedOrders)

/** Whether the caller has bought this. */
export const bought = (call: Call, id: string) => {
  // A caller who is not signed in gives an undefined userId here instead of an error, so lists
  // open to everyone can still ask this.
  const { userId } = caller(call) ?? {}
  return orders(call.world).some(
    (order) => order.userId === userId && order.orderStatus === paid && order.goods.includes(id),
  )
}

interface Sold {
  id: string
  price: number
}
/** Creates an order, also for what the caller has bought or ordered already. `detail` is stored in the order. */
export function order<T extends Sold>(
  call: Call,
  kind: CourseGoods,
  goods: T[],
  title: string,
  detail: T | T[] = goods,
) {
  const { userId } = signedIn(call)
  const ids = goods.map(({ id }) => id)
  // One item without a price refuses the whole order, as does an empty list, so a stored order has
  // something to pay for.
  if (!ids.length || goods.some(({ price }) => !price)) throw new Refusal('没有需要付款的内容')
  const price = goods.reduce((sum, { price }) => sum + price, 0)
  const made: Order = {
    id: newId(),
    orderNo: newId(),
    userId,
    kind,
    goods: ids,
    createTime: now(),
    orderStatus: unpaid,
    realPrice: price,
    title,
    detail: JSON.stringify(detail),
  }
  // New orders go to the front, which keeps the latest at the top of the list.
  orders(call.world).unshift(made)
  return { orderNo: made.orderNo, price }
}

for (const kind of Object.keys(courseGoods) as CourseGoods[]) {
  const { orders: list, payUrl, cancel, remove: del } = courseGoods[kind]
  // Starts from the caller's own orders, so another user's order number is simply not found by the
  // routes below.
  const ofKind = (call: Call) => where(own(call, orders(call.world)), { kind })

  get(list, (call) => page(where(ofKind(call), { orderStatus: call.input.orderStatus }), call.input))

  post(Exam[payUrl], (call) => {
    const order = ofKind(call).find(({ orderNo }) => orderNo === call.input.orderNo)
    if (order?.orderStatus !== unpaid) throw new Refusal('订单不存在或已支付')
    // The bill is made on the first request only. Asking to pay again returns the stored number
    // without calling sell a second time.
    order.bill ??= sell(call, {
      price: order.realPrice,
      // Reads the live order when called, so a cancel made after the bill was issued is seen here.
      isOver: () => order.orderStatus !== unpaid,
      paid: () => (order.orderStatus = paid),
    }).orderNo
    return order.bill
  })

  post(cancel, (call) => {
    const order = one(ofKind(call), call.input.id, '订单不存在')
    if (order.orderStatus !== unpaid) throw new Refusal('订单状态已变化，请刷新后再试')
    order.orderStatus = closed
  })

  post(del, (call) =>
    remove(orders(call.world), String(call.input.ids).split(','), where(ofKind(call), { orderStatus: closed })),
  )
}

get(Exam.orderPreview, (call) => {
  const all = own(call, orders(call.world))
  const count = (kind: CourseGoods) => where(all, { kind }).length
  return { course: count('course'), live: count('live'), material: count('material') }
})
