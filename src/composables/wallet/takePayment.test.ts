import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shownDialog, shownToast, toast } from '@/platform/dialogs'
import { useSession } from '@/store/session'
import { takePayment, type Payment } from './takePayment'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Where the service has the money, and whether the person was shown so. */
let paid = false
const succeed = vi.fn<() => void>()
const pay = vi.fn<() => Promise<boolean | undefined>>()
const payment = { name: '付款', pay, isPaid: async () => paid, succeed, advice: '看看' } as const
async function tap(what: string, isPaid: Payment['isPaid'] = payment.isPaid) {
  const result = takePayment(what, { ...payment, isPaid })
  await vi.advanceTimersByTimeAsync(0)
  const told = shownDialog.value?.title
  shownDialog.value?.answer(true)
  return [await result, told]
}
const isOpen = [undefined, '付款结果还没有确认']

test('does not repeat a payment that is processed late, but shows its result', async () => {
  pay.mockRejectedValue(new Error('lost'))
  expect(await tap('order')).toEqual(isOpen)
  expect(await tap('order')).toEqual(isOpen)
  expect(pay).toHaveBeenCalledTimes(1)
  paid = true
  expect(await tap('order')).toEqual([undefined, undefined])
  expect([pay.mock.calls.length, succeed.mock.calls.length]).toEqual([1, 1])
})

test('a lost payment can be repeated after a minute, a refused one at once', async () => {
  paid = false
  pay.mockReset().mockResolvedValueOnce(undefined).mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  expect(await tap('goods')).toEqual(isOpen)
  await vi.advanceTimersByTimeAsync(61_000)
  expect([await tap('goods'), await tap('goods')]).toEqual([
    [false, undefined],
    [true, undefined],
  ])
})

test('blocks another payment while the result is unknown, but not for another user', async () => {
  pay.mockReset().mockResolvedValueOnce(undefined).mockResolvedValueOnce(true)
  const untold = async () => undefined
  expect(await tap('bond', untold)).toEqual(isOpen)
  await vi.advanceTimersByTimeAsync(61_000)
  expect(await tap('bond', untold)).toEqual(isOpen)
  useSession().userInfo = { userId: '2' }
  expect(await tap('bond')).toEqual([true, undefined])
})

test('hides the error message if the payment turns out to have succeeded', async () => {
  paid = true
  pay.mockReset().mockImplementationOnce(async () => void toast('系统错误！'))
  expect(await tap('course')).toEqual([true, undefined])
  expect(shownToast.value).toBeUndefined()
})

test('refuses a second payment while the first is running', async () => {
  let answer: (isPaid: boolean) => void = () => {}
  pay.mockReset().mockReturnValue(new Promise((settle) => (answer = settle)))
  const first = takePayment('points', payment)
  expect(await tap('points')).toEqual([undefined, undefined])
  expect([pay.mock.calls.length, shownToast.value?.text]).toEqual([1, '刚才的付款还没有结果，请稍等'])
  answer(true)
  expect(await first).toBe(true)
})
