import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shownDialog, shownToast } from '@/platform/dialogs'
import { takePayment } from './takePayment'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Where the service has the money, and whether the person was shown so. */
let paid = false
const succeed = vi.fn<() => void>()
const pay = vi.fn<() => Promise<boolean | undefined>>()
async function tap(what: string) {
  const payment = takePayment(what, { pay, isPaid: async () => paid, succeed, look: '看看' })
  await vi.advanceTimersByTimeAsync(0)
  const told = shownDialog.value?.title
  shownDialog.value?.answer(true)
  return [await payment, told]
}
const isOpen = [undefined, '付款结果还没有确认']

test('a payment that the service has not made yet is not made twice, and shown once it is there', async () => {
  pay.mockRejectedValue(new Error('lost'))
  expect(await tap('order')).toEqual(isOpen)
  expect(await tap('order')).toEqual(isOpen)
  expect(pay).toHaveBeenCalledTimes(1)
  paid = true
  expect(await tap('order')).toEqual([undefined, undefined])
  expect([pay.mock.calls.length, succeed.mock.calls.length]).toEqual([1, 1])
})

test('one that never came may be tried again after a minute; a refused one at once', async () => {
  paid = false
  pay.mockReset().mockResolvedValueOnce(undefined).mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  expect(await tap('goods')).toEqual(isOpen)
  await vi.advanceTimersByTimeAsync(61_000)
  expect([await tap('goods'), await tap('goods')]).toEqual([
    [false, undefined],
    [true, undefined],
  ])
})

test('while one is under way there is no second', async () => {
  let answer: (isPaid: boolean) => void = () => {}
  pay.mockReset().mockReturnValue(new Promise((settle) => (answer = settle)))
  const first = takePayment('points', { pay, succeed, look: '看看' })
  expect(await tap('points')).toEqual([undefined, undefined])
  expect([pay.mock.calls.length, shownToast.value?.text]).toEqual([1, '上一笔付款还没有结果，请稍等'])
  answer(true)
  expect(await first).toBe(true)
})
