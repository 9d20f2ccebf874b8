import { isPhone } from './native'
import { chooseOutcome } from './payment'

const store = async () => (await import('@capgo/native-purchases')).NativePurchases

/** The phone's own shop: it has to be asked for the products before one can be bought. False where there is none. */
export async function findProducts(productIdentifiers: string[]): Promise<boolean> {
  if (!isPhone) return true
  const { isBillingSupported } = await (await store()).isBillingSupported()
  if (isBillingSupported && productIdentifiers.length) await (await store()).getProducts({ productIdentifiers })
  return isBillingSupported
}

/** Buys one product for an order of the service and answers the receipt. Rejects when that failed or was cancelled. */
export async function purchase(productIdentifier: string, order: string): Promise<string> {
  if (!isPhone) return `receipt ${await chooseOutcome('应用内购买', order)}`
  const bought = await (await store()).purchaseProduct({ productIdentifier, isConsumable: true })
  return bought.receipt || bought.jwsRepresentation || ''
}
