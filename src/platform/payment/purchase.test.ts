import { expect, test, vi } from 'vitest'
import { findProducts, purchase } from './purchase'

vi.hoisted(() => {
  const answers: Record<string, object> = {
    isBillingSupported: { isBillingSupported: true },
    getProducts: { products: [] },
    purchaseProduct: { receipt: 'MIIT' },
  }
  const methods = Object.keys(answers).map((name) => ({ name, rtype: 'promise' }))
  vi.stubGlobal('Capacitor', {
    getPlatform: () => 'ios',
    isNativePlatform: () => true,
    PluginHeaders: [{ name: 'NativePurchases', methods }],
    nativePromise: async (_: string, call: string) => answers[call],
  })
})

test('an iPhone finds what its shop sells, and brings the receipt', async () => {
  expect(await findProducts(['30'])).toBe(true)
  expect(await purchase('30', '1')).toBe('MIIT')
})
