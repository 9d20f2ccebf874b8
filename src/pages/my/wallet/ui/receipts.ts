import { $api } from '@/api/global'
import { finishPurchase, type Purchase } from '@/platform/payment/purchase'
import { withTimeout } from '@/platform/withTimeout'
import { unsettled } from '@/store/unsettled'
import { $http, outcomeOf, quietly } from '@/utils/request'

interface Receipt {
  /** It is only credited while this user is signed in. */
  userId?: string
  /** Apple's receipt. */
  payload: string
  orderNo: string
  /** Earlier versions of the app didn't store these. */
  transaction?: string
  productIdentifier?: string
}

/** Receipts of purchases that the service hasn't credited yet. */
export const receipts = unsettled<Receipt>('pendingPurchases', ({ transaction, orderNo }) => transaction ?? orderNo)

/** Apple hands out a purchase until it is finished. Its first order counts: the service may have credited that. */
export const keptFor = ({ transaction }: Purchase) => receipts.own().find((kept) => kept.transaction === transaction)

export function keepReceipt(orderNo: string, bought: Purchase, userId?: string): Receipt {
  const { receipt: payload, ...rest } = bought
  const kept = keptFor(bought) ?? { userId, payload, orderNo, ...rest }
  receipts.save(kept)
  return kept
}

/**
 * Call it before a purchase: Apple's next receipt names all open ones, and the service may read only the first. One of the
 * same product stays open, because Apple hands it out instead of charging again.
 */
export async function finishOthers(productIdentifier: string) {
  const others = receipts.own().filter((kept) => kept.productIdentifier !== productIdentifier)
  for (const { transaction } of others) if (transaction) await finishPurchase(transaction)
}

/**
 * Returns whether the service has credited the purchase, or undefined when that is unknown. Otherwise the receipt is kept,
 * whatever the service says: the money is paid.
 */
export async function creditReceipt(receipt: Receipt): Promise<boolean | undefined> {
  const { payload, orderNo, transaction } = receipt
  // The recharge page reports it: by now the user may be on the page that shows the balance.
  const options = { ...quietly, reports: false }
  // The service has to ask Apple.
  const { isDone } = await outcomeOf(withTimeout($http.post($api.iosQueryOrder, { payload, orderNo }, options), 30_000))
  if (isDone) {
    if (transaction) await finishPurchase(transaction)
    receipts.remove(receipt)
  }
  return isDone
}
