import { mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import type { WalletOrder } from '@/api/global'
import { Page, pageKey } from '@/platform/pages'
import { setToken } from '@/utils/authStorage'
import { openPayment } from './openPayments'
import { useOrderPay } from './useOrderPay'

afterEach(() => localStorage.clear())

function openSheet() {
  setToken('a')
  let sheet: ReturnType<typeof useOrderPay>
  const setup = () => ((sheet = useOrderPay({ kind: 'document' })), () => undefined)
  mount({ setup }, { global: { provide: { [pageKey]: new Page('', {}, {}, 0, async () => {}) } } })
  return sheet!
}

test('amounts that the service sends as texts are compared as numbers, and just enough is enough', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: { total: '1000' } }))
  const sheet = openSheet()
  for (const price of ['490', '1000']) {
    await sheet.open('施工方案', { price } as object as WalletOrder)
    expect([sheet.show.value, sheet.tooLow.value]).toEqual([true, false])
  }
})

test.each([200, 400])(
  'who closes the app while paying is asked the next time, but not after the answer %i',
  async (code) => {
    let answer!: (response: Response) => void
    vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (answer = resolve)))
    const paying = openSheet().checkPwd('246810')
    await vi.waitFor(() => expect(openPayment('purchase')).toBeDefined())
    answer(Response.json({ code }))
    await paying
    expect(openPayment('purchase')).toBeUndefined()
  },
)

test('who closes the sheet on a slow line and orders the same again is not offered to pay for both', async () => {
  let answer!: (response: Response) => void
  vi.stubGlobal('fetch', async (url: string) =>
    url.endsWith('/manager/pay')
      ? new Promise((resolve) => (answer = resolve))
      : Response.json({ code: 200, data: { total: 1000 } }),
  )
  const sheet = openSheet()
  await sheet.open('施工方案', { price: 490 })
  const paying = sheet.checkPwd('246810')
  sheet.show.value = false
  await sheet.open('施工方案', { price: 490 })
  answer(Response.json({ code: 200 }))
  await paying
  expect(sheet.show.value).toBe(false)
})
