import { expect, test, vi } from 'vitest'
import { findProducts, finishPurchase, openPurchases, purchase } from './purchase'

interface Bought {
  transactionId: string
  appAccountToken?: string
  receipt?: string
  revocationDate?: string
}
/** What Apple answers. */
const { shop, receiptOf } = vi.hoisted(() => {
  const receiptOf = (...ids: string[]) => btoa(`\x0c${ids.join('\x0c')}`)
  const shop = {
    buy: async (): Promise<object> => ({ transactionId: '7' }),
    purchases: [] as Bought[],
  }
  const answers: Record<string, (sent: { purchaseToken: string }) => Promise<object>> = {
    isBillingSupported: async () => ({ isBillingSupported: true }),
    getProducts: async () => ({ products: [] }),
    purchaseProduct: () => shop.buy(),
    getPurchases: async () => ({ purchases: shop.purchases.map((each) => ({ productIdentifier: '30', ...each })) }),
    refresh: async () => {
      const receipt = receiptOf(...shop.purchases.map(({ transactionId }) => transactionId))
      shop.purchases = shop.purchases.map((each) => ({ ...each, receipt }))
      return {}
    },
    acknowledgePurchase: async ({ purchaseToken }) => {
      shop.purchases = shop.purchases.filter(({ transactionId }) => transactionId !== purchaseToken)
      return {}
    },
  }
  vi.stubGlobal('Capacitor', {
    getPlatform: () => 'ios',
    isNativePlatform: () => true,
    PluginHeaders: ['NativePurchases', 'Receipt'].map((name) => ({
      name,
      methods: Object.keys(answers).map((name) => ({ name, rtype: 'promise' })),
    })),
    nativePromise: (_: string, call: string, sent: { purchaseToken: string }) => answers[call]!(sent),
  })
  return { shop, receiptOf }
})

test("a purchase that the phone's receipt lacks is on the next one, and stays open until it is finished", async () => {
  expect(await findProducts(['30'])).toBe(true)
  shop.purchases = [
    { transactionId: '6', receipt: receiptOf('6'), revocationDate: '2026-12-01' },
    { transactionId: '7', receipt: receiptOf('6') },
  ]
  const bought = await purchase('30', '1')
  expect(bought?.receipt).toBe(receiptOf('6', '7'))
  expect(await openPurchases()).toMatchObject([{ transaction: '7' }])
  await finishPurchase('7')
  expect(await openPurchases()).toEqual([])
})

test('a purchase that waits for consent has not failed', async () => {
  shop.buy = () => Promise.reject(new Error('Transaction pending'))
  expect(await purchase('30', '1')).toBeUndefined()
  shop.buy = () => Promise.reject(new Error('User cancelled'))
  await expect(purchase('30', '1')).rejects.toThrow('cancelled')
})

test("another user's open purchase, which Apple hands out again, is not one that waits", async () => {
  const bought = { transactionId: '8', appAccountToken: 'of another user', receipt: receiptOf('8') }
  shop.purchases = [bought]
  expect(await openPurchases('1')).toEqual([])
  shop.buy = async () => bought
  await expect(purchase('30', '1')).rejects.toThrow('not bought now')
})
