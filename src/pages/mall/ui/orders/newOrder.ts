import { Mall, type AddressVO, type InvoiceVO, type MallOrderVO, type OrderItemVO } from '@/api/mall'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { standOf } from '@/composables/wallet/paymentKinds'
import { mayPay } from '@/composables/wallet/takePayment'
import { storage } from '@/platform/storage'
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

/** Whether orders were paid or cancelled, perhaps on another page or phone. False if the service doesn't tell. */
export const haveEnded = (orders: Promise<string[]>) =>
  orders.then(standOf).then(
    (stand) => stand !== 'unpaid',
    () => false,
  )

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
  /** The common number of its orders, for the cashier. */
  number?: string
}

/**
 * Creates the orders and returns the number for the cashier. Returns 'listed' if there is none, because the answer was
 * lost: then the user pays in the list of orders. Who comes back from the cashier, even after closing the app, gets the
 * same number again, or 'ended' if the orders were paid or cancelled meanwhile. Returns undefined when it failed.
 */
export async function createOrder(items: OrderedItem[], to: AddressVO, invoice?: InvoiceVO) {
  const order = { items, to, invoice }
  const text = JSON.stringify(order)
  const last = storage.get<Checkout>('checkout')
  if (last && last.text === text) {
    if (!(await haveEnded(ordersOf(items)))) return last.number ?? 'listed'
    storage.remove('checkout')
    return 'ended'
  }
  // With another address it is a new order, but the last one may be paid.
  if (last && !(await mayPay({ kind: 'order', goods: await ordersOf(items), succeed: showPaidOrder }))) return undefined
  const answer = await sendOrder(order, ({ to, ...sent }) =>
    $http.post(Mall.orderCreate, { ...sent, addressId: to.id }),
  )
  if (!isOK(answer)) return undefined
  const { data, found } = answer
  const number = data?.combinedSn ?? (items.length === 1 ? found?.orderNo : undefined)
  storage.set('checkout', { text, number } satisfies Checkout)
  return number ?? 'listed'
}
