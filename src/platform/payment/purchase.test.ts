import { expect, test, vi } from 'vitest'
import { findProducts, purchase } from './purchase'

/** Apple's answer to the next purchase, and who hears of later ones. */
const { shop } = vi.hoisted(() => {
  const shop = { buy: async (): Promise<object> => ({ receipt: 'MIIT' }), tell: (bought: object) => void bought }
  const answers: Record<string, () => Promise<object>> = {
    isBillingSupported: async () => ({ isBillingSupported: true }),
    getProducts: async () => ({ products: [] }),
    purchaseProduct: () => shop.buy(),
  }
  const methods = Object.keys(answers).map((name) => ({ name, rtype: 'promise' }))
  vi.stubGlobal('Capacitor', {
    getPlatform: () => 'ios',
    isNativePlatform: () => true,
    PluginHeaders: [
      { name: 'NativePurchases', methods: [...methods, { name: 'addListener' }, { name: 'removeListener' }] },
    ],
    nativePromise: (_: string, call: string) => answers[call]!(),
    nativeCallback: (_: string, call: string, __: object, tell: typeof shop.tell) =>
      call === 'addListener' && (shop.tell = tell),
  })
  return { shop }
})

test('an iPhone finds what its shop sells, and brings the receipt', async () => {
  expect(await findProducts(['30'])).toBe(true)
  expect(await purchase('30', '1')).toBe('MIIT')
})

test('a purchase that waits for consent has not failed: its receipt comes later', async () => {
  const late = vi.fn<(receipt: string) => void>()
  shop.buy = () => Promise.reject(new Error('Transaction pending'))
  expect(await purchase('30', '1', late)).toBeUndefined()
  shop.tell({ productIdentifier: '50', receipt: 'other' })
  shop.tell({ productIdentifier: '30', receipt: 'MIIT' })
  expect(late.mock.calls).toEqual([['MIIT']])
  shop.buy = () => Promise.reject(new Error('User cancelled'))
  await expect(purchase('30', '1')).rejects.toThrow('cancelled')
})
