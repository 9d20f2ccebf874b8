import { Mall, type AddressVO, type InvoiceVO, type MallOrderVO, type OrderItemVO } from '@/api/mall'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { stateOfOrders } from '@/composables/wallet/paymentKinds'
import { mayPay } from '@/composables/wallet/takePayment'
import { storage } from '@/platform/storage'
import { withTimeout } from '@/platform/withTimeout'
import { $http, isOK } from '@/utils/request'
import { showPaidOrder } from './showPaidOrder'

export type OrderedItem = Pick<OrderItemVO, 'skuId' | 'goodsSum'>
interface NewOrder {
  items: OrderedItem[]
  /** The whole address, because an edited one keeps its id. */
  to: AddressVO
  invoice?: InvoiceVO
}

export const toText = (items: OrderedItem[]) =>
  JSON.stringify(items.map(({ skuId, goodsSum }) => ({ skuId, goodsSum })))

const isFrom = (order: MallOrderVO, items: OrderedItem[]) =>
  items.some(({ skuId, goodsSum }) => order.skuId === skuId && Number(order.goodsSum) === Number(goodsSum))

/** The numbers of the newest orders for these goods. Each of the goods in a checkout becomes an order. */
export async function ordersOf(items: OrderedItem[]) {
  const rows = await newestRows(Mall.orderList, { size: 50 })
  return rows.flatMap((row) => (isFrom(row, items) ? row.orderNo : [])).slice(0, items.length)
}

const sendOrder = sendNew({
  rows: () => newestRows(Mall.orderList, { status: 1 }),
  matches: (order, { items, to }: NewOrder) => isFrom(order, items) && (order.takeAddress ?? to.address) === to.address,
  key: ({ orderNo }) => orderNo,
  about: ({ items }) => items.map(({ skuId }) => skuId).join(),
})

/** The latest checkout of the goods that were handed over. */
interface Checkout {
  /** The `NewOrder`, as JSON. */
  text: string
  /** Opens the cashier. Unknown if the answer was lost, and there are several orders: then the user pays in their list. */
  number?: string
}

/**
 * Creates the orders, unless the user comes back from the cashier without changes, perhaps after closing the app: then the
 * last ones count, and may be paid already. Returns undefined when it failed.
 */
export async function createOrder(
  items: OrderedItem[],
  to: AddressVO,
  invoice?: InvoiceVO,
): Promise<{ number?: string; isPaid?: boolean } | undefined> {
  const order = { items, to, invoice }
  const text = JSON.stringify(order)
  const last = storage.get<Checkout>('checkout')
  if (last) {
    const orders = await withTimeout(ordersOf(items)).catch(() => [])
    const state = last.text === text && (await withTimeout(stateOfOrders(orders)).catch(() => 'unpaid'))
    if (state === 'unpaid') return last
    if (state === 'paid') {
      storage.remove('checkout')
      return { isPaid: true }
    }
    // With another address it is a new order, but the last one may be paid.
    if (!(await mayPay({ kind: 'order', paidFor: orders, succeed: showPaidOrder }))) return undefined
  }
  const answer = await sendOrder(order, ({ to, ...sent }) =>
    $http.post(Mall.orderCreate, { ...sent, addressId: to.id }),
  )
  if (!isOK(answer)) return undefined
  const { data, found } = answer
  const checkout: Checkout = { text, number: data?.combinedSn ?? (items.length === 1 ? found?.orderNo : undefined) }
  storage.set('checkout', checkout)
  return checkout
}
