import { chooseOutcome, isAsked } from '.'
import { isPhone } from '../native'

/** The phone's own shop: it has to be asked for the products before one can be bought. False where there is none. */
export async function findProducts(productIdentifiers: string[]): Promise<boolean> {
  if (!isPhone) return true
  const { NativePurchases } = await import('@capgo/native-purchases')
  const { isBillingSupported } = await NativePurchases.isBillingSupported()
  if (isBillingSupported && productIdentifiers.length) await NativePurchases.getProducts({ productIdentifiers })
  return isBillingSupported
}

/** Buys one product for an order of the service and answers the receipt. Rejects when that failed or was cancelled. */
export async function purchase(productIdentifier: string, order: string): Promise<string> {
  if (isAsked(order)) return `receipt ${await chooseOutcome('应用内购买', order)}`
  const { NativePurchases } = await import('@capgo/native-purchases')
  const bought = await NativePurchases.purchaseProduct({ productIdentifier, isConsumable: true })
  return bought.receipt || bought.jwsRepresentation || ''
}
