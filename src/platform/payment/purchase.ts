import type { Transaction } from '@capgo/native-purchases'
import { md5 } from 'js-md5'
import { isSimulated, simulate } from '.'
import { isPhone } from '../native'
import { withTimeout } from '../withTimeout'

/** Loads products from the App Store, which has to happen before a purchase. Returns false when it is unavailable. */
export async function findProducts(productIdentifiers: string[]): Promise<boolean> {
  if (!isPhone) return true
  const { NativePurchases } = await import('@capgo/native-purchases')
  const { isBillingSupported } = await NativePurchases.isBillingSupported()
  if (isBillingSupported && productIdentifiers.length) await NativePurchases.getProducts({ productIdentifiers })
  return isBillingSupported
}

export interface Purchase {
  /** Apple's name for it. */
  transaction: string
  productIdentifier: string
  receipt: string
}

/** Marks a user's purchases. Apple takes only UUIDs. */
const markOf = (userId = '') =>
  md5(userId)
    .toUpperCase()
    .replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')

/** What the user has bought and nobody has finished. */
export async function openPurchases(userId?: string): Promise<Purchase[]> {
  if (!isPhone) return []
  const { NativePurchases } = await import('@capgo/native-purchases')
  const mark = markOf(userId)
  /** Those of earlier versions of the app have no mark, and refunded ones stay in the list. */
  const isOwn = ({ appAccountToken, revocationDate }: Transaction) =>
    (appAccountToken ?? mark) === mark && !revocationDate
  const load = () =>
    NativePurchases.getPurchases().then(
      ({ purchases }) => purchases.filter(isOwn),
      () => [],
    )
  const hasReceipt = ({ transactionId, receipt = '' }: Transaction) => atob(receipt).includes(transactionId)
  let open = await load()
  // The phone's copy of Apple's receipt often lacks a purchase until the app asks for a new one.
  if (!open.every(hasReceipt)) {
    const { Receipt } = await import('./receipt')
    // Apple may ask for the password.
    await withTimeout(Receipt.refresh(), 60_000).catch(() => {})
    open = await load()
  }
  return open.filter(hasReceipt).map(({ transactionId, productIdentifier, receipt = '' }) => ({
    transaction: transactionId,
    productIdentifier,
    receipt,
  }))
}

/** Call it once the money has arrived: until then Apple keeps the purchase, also when the user removes the app. */
export async function finishPurchase(purchaseToken: string) {
  if (!isPhone) return
  const { NativePurchases } = await import('@capgo/native-purchases')
  await NativePurchases.acknowledgePurchase({ purchaseToken }).catch(() => {})
}

/**
 * Returns undefined while Apple hasn't confirmed the purchase, or waits for somebody's consent: later, it is one of the
 * `openPurchases`. Rejects when it failed or was cancelled.
 */
export async function purchase(
  productIdentifier: string,
  order: string,
  userId?: string,
): Promise<Purchase | undefined> {
  if (isSimulated(order)) {
    const receipt = `receipt ${await simulate('应用内购买', order)}`
    return { transaction: order, productIdentifier, receipt }
  }
  const { NativePurchases } = await import('@capgo/native-purchases')
  const options = { productIdentifier, appAccountToken: markOf(userId), autoAcknowledgePurchases: false }
  const bought = await NativePurchases.purchaseProduct(options).catch((error: Error) => {
    if (!/pending/i.test(error.message)) throw error
  })
  // Instead of selling the same again, Apple hands out a purchase that is still open, also another user's.
  if (bought?.appAccountToken && bought.appAccountToken !== options.appAccountToken) throw new Error('not bought now')
  const open = bought && (await openPurchases(userId))
  return open?.find(({ transaction }) => transaction === bought?.transactionId)
}
