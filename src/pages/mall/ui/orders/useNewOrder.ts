import { Mall, type AddressVO, type InvoiceVO, type OrderItemVO } from '@/api/mall'
import { newestRows, sendNew } from '@/composables/actions/sendNew'
import { $http } from '@/utils/request'
import { isPayable } from './isPaid'

interface NewOrder {
  items: Pick<OrderItemVO, 'skuId' | 'goodsSum' | 'goodsNature'>[]
  /** The whole address, because an edited one keeps its id. */
  to: AddressVO
  invoice?: InvoiceVO
}

/**
 * Creates an order and returns the number to pay. If the answer was lost, several goods have no common number: then it
 * returns 'listed', and the user pays in the list of orders. Returns 'ended' when the previous order was paid or
 * cancelled meanwhile, and undefined when creating one failed.
 */
export function useNewOrder() {
  const send = sendNew({
    rows: () => newestRows(Mall.orderList, { status: 1 }),
    matches: (order, { items, to }: NewOrder) =>
      items.some(({ skuId, goodsSum }) => order.skuId === skuId && Number(order.goodsSum) === Number(goodsSum)) &&
      (order.takeAddress ?? to.address) === to.address,
    key: ({ orderNo }) => orderNo,
  })
  /** The latest order. When the user comes back from the cashier without changes, this one is paid. */
  let lastOrder: { order: string; orderNo: string; isListed: boolean } | undefined

  return async function create(items: NewOrder['items'], to: AddressVO, invoice?: InvoiceVO) {
    const order = { items, to, invoice }
    const text = JSON.stringify(order)
    if (lastOrder?.order === text) {
      const { orderNo, isListed } = lastOrder
      if ((await isPayable(orderNo)) !== false) return isListed ? 'listed' : orderNo
      lastOrder = undefined
      return 'ended'
    }
    const answer = await send(order, ({ to, ...sent }) => $http.post(Mall.orderCreate, { ...sent, addressId: to.id }))
    const orderNo = answer?.data?.combinedSn ?? answer?.found?.orderNo
    if (!orderNo) return undefined
    const isListed = !answer?.data && items.length > 1
    lastOrder = { order: text, orderNo, isListed }
    return isListed ? 'listed' : orderNo
  }
}
