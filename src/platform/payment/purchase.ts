import { isSimulated, simulate } from '.'
import { isPhone } from '../native'

/** Loads products from the App Store, which has to happen before a purchase. Returns false when it is unavailable. */
export async function findProducts(productIdentifiers: string[]): Promise<boolean> {
  if (!isPhone) return true
  const { NativePurchases } = await import('@capgo/native-purchases')
  const { isBillingSupported } = await NativePurchases.isBillingSupported()
  if (isBillingSupported && productIdentifiers.length) await NativePurchases.getProducts({ productIdentifiers })
  return isBillingSupported
}

/** Returns the receipt. Rejects when the purchase failed or was cancelled. */
export async function purchase(productIdentifier: string, order: string): Promise<string> {
  if (isSimulated(order)) return `receipt ${await simulate('应用内购买', order)}`
  const { NativePurchases } = await import('@capgo/native-purchases')
  const bought = await NativePurchases.purchaseProduct({ productIdentifier, isConsumable: true })
  return bought.receipt || bought.jwsRepresentation || ''
}
