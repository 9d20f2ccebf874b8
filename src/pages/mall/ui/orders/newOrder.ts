import { Mall, type AddressVO, type InvoiceVO, type MallOrderVO, type OrderItemVO } from '@/api/mall'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { isOver } from '@/composables/wallet/takePayment'
import { confirm } from '@/platform/dialogs'
import { storage } from '@/platform/storage'
import { $http, fromJson, isOK } from '@/utils/request'

interface NewOrder {
  items: Pick<OrderItemVO, 'skuId' | 'goodsSum'>[]
  /** The whole address, because an edited one keeps its id. */
  to: AddressVO
  invoice?: InvoiceVO
}

/** Each of the goods in a checkout becomes an order. */
const isFrom = (order: MallOrderVO, { items, to }: NewOrder) =>
  items.some(({ skuId, goodsSum }) => order.skuId === skuId && Number(order.goodsSum) === Number(goodsSum)) &&
  (order.takeAddress ?? to.address) === to.address

const sendOrder = sendNew({
  rows: () => newestRows(Mall.orderList, { status: 1 }),
  matches: isFrom,
  key: ({ orderNo }) => orderNo,
  about: ({ items }: NewOrder) => items.map(({ skuId }) => skuId).join(),
})

/** The latest checkout of the goods that were handed over. */
interface Checkout {
  /** The `NewOrder`, as JSON. */
  text: string
  /** Opens the cashier. Unknown if the answer was lost, and there are several orders: then the user pays in their list. */
  number?: string
}

/**
 * Creates the orders. For who comes back from the cashier, perhaps after closing the app, the last ones count again if
 * nothing has changed. If they have been paid or cancelled, it asks first. Returns undefined when it failed.
 */
export async function createOrder(order: NewOrder): Promise<Checkout | undefined> {
  const text = JSON.stringify(order)
  const last = storage.get<Checkout>('checkout') || undefined
  // Another address makes another order. A new invoice may be meant for the one that is paid.
  const isSameAddress = fromJson<NewOrder>(last?.text)?.to.id === order.to.id
  if (isSameAddress && last?.number && (await isOver(last.number))) {
    const question = '刚才那笔订单已经支付或取消了。要再下一单吗？'
    if (!(await confirm({ text: question, confirmText: '再下一单', cancelText: '不用了' }))) return undefined
  } else if (last?.text === text) return last
  const answer = await sendOrder(order, ({ to, ...sent }) =>
    $http.post(Mall.orderCreate, { ...sent, addressId: to.id }),
  )
  if (!isOK(answer)) return undefined
  const { data, found } = answer
  const number = data?.combinedSn ?? (order.items.length === 1 ? found?.orderNo : undefined)
  const checkout: Checkout = { text, number }
  storage.set('checkout', checkout)
  return checkout
}
