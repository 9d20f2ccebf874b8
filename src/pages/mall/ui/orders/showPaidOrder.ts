import { replace } from '@/platform/pages'
import { storage } from '@/platform/storage'

/** What the result page shows. It is passed through the storage. */
export interface PaidOrder {
  orderNo: string
  /** The orders that are paid under this number. */
  orders: string[]
  payWay: string
  price: number
}
export const resultPage = 'pages/mall/my/order/PayResult/PayResult'

export function showPaidOrder({ result }: { result?: object }) {
  storage.set('orderMap', result)
  return replace(resultPage)
}
