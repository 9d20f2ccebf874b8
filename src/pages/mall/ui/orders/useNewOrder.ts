import { Mall, type InvoiceVO, type MallOrderVO, type OrderItemVO } from '@/api/mall'
import { known, sendNew } from '@/composables/actions/sendNewOld'
import { rowsOf } from '@/utils/received'
import { $http } from '@/utils/request'

export interface NewOrder {
  items: Pick<OrderItemVO, 'skuId' | 'goodsSum' | 'goodsNature'>[]
  addressId: string
  invoice?: InvoiceVO
}
const linesOf = (rows: Pick<MallOrderVO, 'skuId' | 'goodsSum'>[]) =>
  rows
    .map(({ skuId, goodsSum }) => `${skuId} x${goodsSum}`)
    .toSorted()
    .join()

/** The number of an unpaid order of these goods, if there is one of so late. */
async function findOrder({ items }: NewOrder, since: string) {
  const answer = await $http.get(Mall.orderList, { current: 1, size: 50, status: 1 }, { load: false })
  const rows = rowsOf(known(answer)).filter(({ createTime }) => createTime >= since)
  const numberOf = ({ combinedSn, orderNo }: MallOrderVO) => combinedSn ?? orderNo
  const together = (number: string) => rows.filter((row) => numberOf(row) === number)
  return rows.map(numberOf).find((number) => linesOf(together(number)) === linesOf(items))
}

/**
 * Has an order made, and answers the number under which it is paid; nothing when it was refused. The same order again
 * is the one that stands already, even if nobody answered that it does.
 */
export function useNewOrder() {
  let asked = ''
  let number: string | undefined
  let send: ReturnType<typeof sendNew>

  return async function make(order: NewOrder) {
    if (asked !== JSON.stringify(order)) {
      asked = JSON.stringify(order)
      number = undefined
      send = sendNew(async (since) => !!(number = await findOrder(order, since)))
    }
    if (!number) number = (await send(() => $http.post(Mall.orderCreate, order)))?.data?.combinedSn ?? number
    return number
  }
}
