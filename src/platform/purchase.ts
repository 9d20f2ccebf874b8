import { confirm } from './dialogs'
import { isPhone } from './native'

const store = async () => (await import('@capgo/native-purchases')).NativePurchases

/** The phone's own shop: it has to be asked for the products before one can be bought. False where there is none. */
export async function findProducts(productIdentifiers: string[]): Promise<boolean> {
  if (!isPhone) return true
  const { isBillingSupported } = await (await store()).isBillingSupported()
  if (isBillingSupported && productIdentifiers.length) await (await store()).getProducts({ productIdentifiers })
  return isBillingSupported
}

/** Buys one product and answers its receipt. Rejects when that failed or was cancelled. */
export async function purchase(productIdentifier: string): Promise<string> {
  if (isPhone) {
    const { receipt, jwsRepresentation } = await (
      await store()
    ).purchaseProduct({ productIdentifier, isConsumable: true })
    return receipt || jwsRepresentation || ''
  }
  const text = `浏览器里没有应用商店，请选择购买 ${productIdentifier} 的结果`
  if (!(await confirm({ title: '应用内购买', text, confirmText: '成功', cancelText: '取消' })))
    throw new Error('cancelled')
  return `receipt ${productIdentifier}`
}
