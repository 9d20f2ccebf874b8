import { Mall, type AddressVO, type InvoiceVO, type OrderItemVO } from '@/api/mall'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { $http } from '@/utils/request'
import { isPayable } from './isPaid'

interface NewOrder {
  items: Pick<OrderItemVO, 'skuId' | 'goodsSum' | 'goodsNature'>[]
  /** With all that it says: one that was put right keeps its id, and the order where it went. */
  to: AddressVO
  invoice?: InvoiceVO
}

/**
 * Has an order made, and answers the number under which it is paid. Goods that are ordered together are orders of their
 * own, of which only the answer names them all: without one they are `listed` alone. An order that was paid or cancelled
 * since it was made has `ended`: the next one is new. Nothing: none was made.
 */
export function useNewOrder() {
  const send = sendNew({
    rows: () => newestRows(Mall.orderList, { status: 1 }),
    matches: (order, { items, to }: NewOrder) =>
      items.some(({ skuId, goodsSum }) => order.skuId === skuId && Number(order.goodsSum) === Number(goodsSum)) &&
      (order.takeAddress ?? to.address) === to.address,
    key: ({ orderNo }) => orderNo,
  })
  /** The order that stands: who comes back from the cashier and changes nothing pays that one. */
  let made: { order: string; orderNo: string; isListed: boolean } | undefined

  return async function make(items: NewOrder['items'], to: AddressVO, invoice?: InvoiceVO) {
    const order = { items, to, invoice }
    const text = JSON.stringify(order)
    if (made?.order === text) {
      const { orderNo, isListed } = made
      if ((await isPayable(orderNo)) !== false) return isListed ? 'listed' : orderNo
      made = undefined
      return 'ended'
    }
    const answer = await send(order, ({ to, ...sent }) => $http.post(Mall.orderCreate, { ...sent, addressId: to.id }))
    const orderNo = answer?.data?.combinedSn ?? answer?.found?.orderNo
    if (!orderNo) return undefined
    const isListed = !answer?.data && items.length > 1
    made = { order: text, orderNo, isListed }
    return isListed ? 'listed' : orderNo
  }
}
