import { Mall, type AddressVO, type InvoiceVO, type MallOrderVO, type OrderItemVO } from '@/api/mall'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { standOf } from '@/composables/wallet/paymentKinds'
import { storage } from '@/platform/storage'
import { $http, isOK } from '@/utils/request'

interface NewOrder {
  items: Pick<OrderItemVO, 'skuId' | 'goodsSum' | 'goodsNature'>[]
  /** The whole address, because an edited one keeps its id. */
  to: AddressVO
  invoice?: InvoiceVO
}

/**
 * The latest checkout of the goods that were handed over. Coming back from the cashier without changes, even after closing
 * the app, the user pays this one.
 */
interface Checkout {
  /** The `NewOrder`, as JSON. */
  text: string
  /** Opens the cashier. Each of the goods becomes an order, and several have a common number. */
  number?: string
  /** Empty while they are unknown. */
  orders: string[]
}
const lastCheckout = () => storage.get<Checkout>('checkout') || undefined
const save = (checkout: Checkout) => storage.set('checkout', checkout)

/** The orders that the cashier takes the money for. */
export function ordersOf(number: string) {
  const checkout = lastCheckout()
  return checkout?.number === number ? checkout.orders : [number]
}

/** Whether orders were paid or cancelled, perhaps on another page or phone. False if the service doesn't tell. */
export const haveEnded = (orders: string[]) =>
  standOf(orders).then(
    (stand) => stand !== 'unpaid',
    () => false,
  )

const unpaidOrders = () => newestRows(Mall.orderList, { status: 1 })
const isFrom = (order: MallOrderVO, { items, to }: NewOrder) =>
  items.some(({ skuId, goodsSum }) => order.skuId === skuId && Number(order.goodsSum) === Number(goodsSum)) &&
  (order.takeAddress ?? to.address) === to.address
const sendOrder = sendNew({
  rows: unpaidOrders,
  matches: isFrom,
  key: ({ orderNo }) => orderNo,
  about: ({ items }: NewOrder) => items.map(({ skuId }) => skuId).join(),
})

/**
 * Creates the orders and returns the number for the cashier. Returns 'listed' if there is none, because the answer was
 * lost: then the user pays in the list of orders. Returns 'ended' when the previous ones were paid or cancelled meanwhile,
 * and undefined when it failed.
 */
export async function createOrder(items: NewOrder['items'], to: AddressVO, invoice?: InvoiceVO) {
  const order = { items, to, invoice }
  const text = JSON.stringify(order)
  const last = lastCheckout()
  if (last?.text === text) {
    if (!(await haveEnded(last.orders))) return last.number ?? 'listed'
    storage.remove('checkout')
    return 'ended'
  }
  const answer = await sendOrder(order, ({ to, ...sent }) =>
    $http.post(Mall.orderCreate, { ...sent, addressId: to.id }),
  )
  if (!isOK(answer)) return undefined
  const { data, found } = answer
  const number = data?.combinedSn ?? (items.length === 1 ? found?.orderNo : undefined)
  save({ text, number, orders: [] })
  // The cashier doesn't wait for this.
  void unpaidOrders().then(
    (rows) => {
      const orders = rows.filter((row) => isFrom(row, order)).slice(0, items.length)
      if (lastCheckout()?.text === text) save({ text, number, orders: orders.map(({ orderNo }) => orderNo) })
    },
    () => {},
  )
  return number ?? 'listed'
}
