import { $api } from '@/api/global'
import { withTimeout } from '@/platform/withTimeout'
import { unsettled } from '@/store/unsettled'
import { $http, outcomeOf, quietly } from '@/utils/request'

interface Receipt {
  /** It is only credited while this user is signed in. */
  userId?: string
  /** Apple's receipt. */
  payload: string
  orderNo: string
}

/** Receipts of purchases that the service hasn't credited yet. */
export const receipts = unsettled<Receipt>('pendingPurchases', ({ orderNo }) => orderNo)

/**
 * Returns whether the service has credited the purchase. Otherwise the receipt is kept, whatever the service says: the
 * money is paid.
 */
export async function creditReceipt(receipt: Receipt): Promise<boolean> {
  const { payload, orderNo } = receipt
  // The recharge page reports it: by now the user may be on the page that shows the balance.
  const options = { ...quietly, reports: false }
  const { isDone } = await outcomeOf(withTimeout($http.post($api.iosQueryOrder, { payload, orderNo }, options)))
  if (isDone) receipts.remove(receipt)
  return !!isDone
}
