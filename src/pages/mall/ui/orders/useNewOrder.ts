import { Mall, type AddressVO, type InvoiceVO, type MallOrderVO, type OrderItemVO } from '@/api/mall'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { $http } from '@/utils/request'
import { hasEnded } from './hasEnded'

interface NewOrder {
  items: Pick<OrderItemVO, 'skuId' | 'goodsSum' | 'goodsNature'>[]
  /** The whole address, because an edited one keeps its id. */
  to: AddressVO
  invoice?: InvoiceVO
}
/** Opens the cashier: each of the goods becomes an order, and all are paid under a common number. */
interface Checkout {
  data: string
  orders: string
}

const unpaidOrders = () => newestRows(Mall.orderList, { status: 1 })
const isFrom = (order: MallOrderVO, { items, to }: NewOrder) =>
  items.some(({ skuId, goodsSum }) => order.skuId === skuId && Number(order.goodsSum) === Number(goodsSum)) &&
  (order.takeAddress ?? to.address) === to.address

/**
 * Creates the orders and returns what the cashier needs. If that is unknown, returns 'listed', and the user pays in the
 * list of orders. Returns 'ended' when the previous ones were paid or cancelled meanwhile, and undefined when it failed.
 */
export function useNewOrder() {
  const send = sendNew({ rows: unpaidOrders, matches: isFrom, key: ({ orderNo }) => orderNo })
  /** The latest checkout. When the user comes back from the cashier without changes, this one is paid. */
  let last: { text: string; orders: string[]; result: Checkout | 'listed' } | undefined

  return async function create(items: NewOrder['items'], to: AddressVO, invoice?: InvoiceVO) {
    const sent = { items, to, invoice }
    const text = JSON.stringify(sent)
    if (last?.text === text) {
      const { orders, result } = last
      if (!(await hasEnded({ goods: orders }))) return result
      last = undefined
      return 'ended'
    }
    const answer = await send(sent, ({ to, ...sent }) => $http.post(Mall.orderCreate, { ...sent, addressId: to.id }))
    if (!answer?.data && !answer?.found) return undefined
    const newest = answer.found ? [answer.found] : await unpaidOrders().catch(() => [])
    const made = newest.filter((order) => isFrom(order, sent)).slice(0, items.length)
    const orders = made.map(({ orderNo }) => orderNo)
    const data = answer.data?.combinedSn ?? orders[0]!
    const result = orders.length < items.length ? 'listed' : { data, orders: orders.join() }
    last = { text, orders, result }
    return result
  }
}
