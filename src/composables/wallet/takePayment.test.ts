import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shownDialog, shownLoading } from '@/platform/dialogs'
import { useSession } from '@/store/session'
import { mayPay, takePayment } from './takePayment'

const pay = vi.fn<(late: () => void) => Promise<boolean | undefined>>()
const question = '刚才的付款还没有结果，可能已经扣款。要继续吗？'
const unknown = '付款还没有结果'

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  pay.mockReset()
})
afterEach(() => void vi.useRealTimers())

/** Recharges, and answers the dialogs. Returns what the user read. */
async function recharge(yes = true, isKnown?: () => Promise<boolean>) {
  const read: (string | undefined)[] = []
  const paying = (async () => (await mayPay()) && takePayment({ kind: 'recharge', isKnown }, pay))()
  let isOver = false
  void paying.then(() => (isOver = true))
  while (!isOver) {
    await vi.advanceTimersByTimeAsync(500)
    if (!shownDialog.value) continue
    read.push(shownDialog.value.title ?? shownDialog.value.text)
    shownDialog.value.answer(yes)
  }
  return read
}

test('after a clear answer nobody is asked, however often they pay', async () => {
  pay.mockResolvedValueOnce(false).mockResolvedValue(true)
  expect([await recharge(), await recharge(), await recharge()]).toEqual([[], [], []])
  expect(pay).toHaveBeenCalledTimes(3)
})

test('after a payment without an answer the user decides, once', async () => {
  pay.mockRejectedValueOnce(new Error('lost')).mockResolvedValue(true)
  expect(await recharge()).toEqual([unknown])
  expect([await recharge(false), pay.mock.calls.length]).toEqual([[question], 1])
  expect([await recharge(), await recharge()]).toEqual([[question], []])
})

test('neither another user is asked, nor anybody an hour later', async () => {
  pay.mockResolvedValueOnce(undefined).mockResolvedValue(true)
  useSession().userInfo = { userId: '1' }
  await recharge()
  useSession().userInfo = { userId: '2' }
  expect(await mayPay()).toBe(true)
  useSession().userInfo = { userId: '1' }
  await vi.advanceTimersByTimeAsync(3_600_000)
  expect(await recharge()).toEqual([])
  useSession().userInfo = {}
})

test('waits until the service has heard of a payment, for ten seconds', async () => {
  pay.mockResolvedValue(true)
  const isKnown = vi.fn<() => Promise<boolean>>().mockResolvedValueOnce(false).mockRejectedValueOnce(new Error('lost'))
  const start = Date.now()
  expect(await recharge(true, isKnown.mockResolvedValueOnce(true))).toEqual([])
  expect(Date.now() - start).toBeLessThan(3000)
  await recharge(true, async () => false)
  expect([Date.now() - start < 14_000, shownLoading.value]).toEqual([true, ''])
  // It may still not know of the money.
  expect(await recharge(false)).toEqual([question])
})

test('a success that comes after "no result" is told when it comes, and not asked about any more', async () => {
  pay.mockResolvedValueOnce(undefined)
  await recharge()
  pay.mock.lastCall![0]()
  await vi.advanceTimersByTimeAsync(0)
  expect(shownDialog.value?.text).toBe('刚才的付款已经成功')
  shownDialog.value?.answer(true)
  expect(await mayPay()).toBe(true)
})
