import { Mall, type AddressVO, type InvoiceVO, type OrderItemVO } from '@/api/mall'
import { newest, sendNew } from '@/composables/actions/sendNew'
import { $http } from '@/utils/request'

interface NewOrder {
  items: Pick<OrderItemVO, 'skuId' | 'goodsSum' | 'goodsNature'>[]
  /** With all that it says: one that was put right keeps its id, and the order where it went. */
  to: AddressVO
  invoice?: InvoiceVO
}

/**
 * Has an order made, and answers the number under which it is paid. It is `listed` alone where goods were ordered
 * together and no answer came: each is an order of its own, and only the answer names them all. Nothing: none was made.
 */
export function useNewOrder() {
  const send = sendNew({
    rows: () => newest(Mall.orderList, { status: 1 }),
    is: (order, { items, to }: NewOrder) =>
      items.some(({ skuId, goodsSum }) => order.skuId === skuId && Number(order.goodsSum) === Number(goodsSum)) &&
      (order.takeAddress ?? to.address) === to.address,
    key: ({ orderNo }) => orderNo,
    place: '我的订单',
  })
  /** The order that stands: who comes back from the cashier and changes nothing pays that one. */
  let made: { order: string; number: string } | undefined

  return async function make(items: NewOrder['items'], to: AddressVO, invoice?: InvoiceVO) {
    const order = { items, to, invoice }
    const text = JSON.stringify(order)
    if (made?.order === text) return made.number
    const answer = await send(order, ({ to, ...sent }) => $http.post(Mall.orderCreate, { ...sent, addressId: to.id }))
    const number = answer?.data?.combinedSn ?? (items.length === 1 ? answer?.found?.orderNo : undefined)
    made = number ? { order: text, number } : undefined
    return number ?? (answer?.found && ('listed' as const))
  }
}
