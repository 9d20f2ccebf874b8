import { mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import type { WalletOrder } from '@/api/global'
import { Page, pageKey } from '@/platform/pages'
import { setToken } from '@/utils/authStorage'
import { useOrderPay } from './useOrderPay'

afterEach(() => localStorage.clear())

test('amounts that the service sends as texts are compared as numbers, and just enough is enough', async () => {
  setToken('a')
  vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: { total: '1000' } }))
  let sheet: ReturnType<typeof useOrderPay> | undefined
  const setup = () => ((sheet = useOrderPay({ kind: 'document' })), () => undefined)
  mount({ setup }, { global: { provide: { [pageKey]: new Page('', {}, {}, 0, async () => {}) } } })
  for (const price of ['490', '1000']) {
    await sheet!.open('施工方案', { price } as object as WalletOrder)
    expect([sheet!.show.value, sheet!.tooLow.value]).toEqual([true, false])
  }
})
