import type { Transaction } from '@capgo/native-purchases'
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

const receiptOf = ({ receipt, jwsRepresentation }: Transaction) => receipt || jwsRepresentation || ''

/**
 * Returns the receipt, or undefined while Apple waits for somebody's consent: `late` gets the receipt after that. Rejects
 * when the purchase failed or was cancelled.
 */
export async function purchase(
  productIdentifier: string,
  order: string,
  late?: (receipt: string) => void,
): Promise<string | undefined> {
  if (isSimulated(order)) return `receipt ${await simulate('应用内购买', order)}`
  const { NativePurchases } = await import('@capgo/native-purchases')
  try {
    return receiptOf(await NativePurchases.purchaseProduct({ productIdentifier, isConsumable: true }))
  } catch (error) {
    if (!/pending/i.test((error as Error).message)) throw error
    const listener = await NativePurchases.addListener('transactionUpdated', (bought) => {
      if (bought.productIdentifier !== productIdentifier) return
      void listener.remove()
      late?.(receiptOf(bought))
    })
    return undefined
  }
}
