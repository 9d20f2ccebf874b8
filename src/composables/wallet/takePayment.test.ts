import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shownDialog, shownLoading } from '@/platform/dialogs'
import { useSession } from '@/store/session'
import { rememberPayment } from './openPayments'
import { mayPay, takePayment } from './takePayment'
import { readBalance } from './useWallet'

const pay = vi.fn<(late: () => void) => Promise<boolean | undefined>>()
const question = expect.stringMatching(/^\d\d:\d\d 的充值 ￥50.00 还没有结果，可能已经扣款。要继续吗？$/)
/** What is in the wallet. Before each recharge it was 50 yuan. */
let balance = 5000
const unknown = '付款还没有结果'

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  pay.mockReset()
  balance = 5000
  vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: { total: balance } }))
})
afterEach(() => void vi.useRealTimers())

/** Pays, and answers the dialogs. Returns what the user read. */
async function take(yes = true, kind: 'recharge' | 'order' = 'recharge') {
  const read: (string | undefined)[] = []
  const paying = (async () =>
    (await mayPay(kind)) && takePayment(kind, { orderNo: '1', total: 5000, balance: 5000 }, pay))()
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
  balance = 10_000
  pay.mockResolvedValueOnce(false).mockResolvedValue(true)
  expect([await take(), await take(), await take()]).toEqual([[], [], []])
  expect(pay).toHaveBeenCalledTimes(3)
})

test('who was told that a recharge is paid, and does not find it in the wallet, is asked before the next', async () => {
  pay.mockResolvedValue(true)
  expect([await take(), await take(false)]).toEqual([[], [question]])
  balance = 10_000
  expect(await take()).toEqual(['刚才的充值已经成功。要再充值一次吗？'])
  expect(await take()).toEqual([])
})

test('after a payment without an answer the user decides, once', async () => {
  pay.mockRejectedValueOnce(new Error('lost')).mockImplementation(async () => !!(balance = 10_000))
  expect(await take()).toEqual([unknown])
  expect([await take(false), pay.mock.calls.length]).toEqual([[question], 1])
  expect([await take(), await take()]).toEqual([[question], []])
})

test('a recharge is over once the wallet has shown it, whatever the user spends after that', async () => {
  pay.mockResolvedValue(undefined)
  await take()
  balance = 10_000
  expect(await take()).toEqual(['刚才的充值已经成功。要再充值一次吗？', unknown])
  await readBalance()
  balance = 0
  expect(await take()).toEqual([unknown])
  balance = 9999
  expect(await take(false)).toEqual([question])
})

test('without the balance before, nobody waits for the new one', async () => {
  pay.mockResolvedValue(true)
  const start = Date.now()
  expect(await takePayment('recharge', { total: 5000 }, pay)).toBe(true)
  expect(Date.now() - start).toBe(0)
})

test('an order is paid once its details say so, even if the service still names the sum', async () => {
  const answers = { fresh: { orderNo: '1', goodsPrice: 5000 }, detail: { payStatus: 1 } }
  vi.stubGlobal('fetch', async (url: string) =>
    Response.json({ code: 200, data: url.includes('fresh') ? answers.fresh : answers.detail }),
  )
  pay.mockResolvedValue(true)
  const start = Date.now()
  await takePayment('order', { orderNo: '1' }, pay)
  expect(Date.now() - start).toBe(0)
})

test('a payment without a result is asked about, though a later one has arrived', async () => {
  vi.stubGlobal('fetch', async (url: string) =>
    Response.json(url.includes('orderNo=2') ? { code: 400, msg: '已支付' } : { code: 200, data: { orderNo: '1' } }),
  )
  rememberPayment('order', { orderNo: '1', total: 5000 })
  vi.advanceTimersByTime(1)
  rememberPayment('order', { orderNo: '2' })
  expect(await take(false, 'order')).toEqual([expect.stringContaining('的付款 ￥50.00 还没有结果')])
})

test('neither another user is asked, nor anybody an hour later', async () => {
  pay.mockResolvedValueOnce(undefined).mockResolvedValue(true)
  useSession().userInfo = { userId: '1' }
  await take()
  useSession().userInfo = { userId: '2' }
  expect(await mayPay('recharge')).toBe(true)
  useSession().userInfo = { userId: '1' }
  await vi.advanceTimersByTimeAsync(3_600_000)
  expect(await take()).toEqual([])
  useSession().userInfo = {}
})

test('waits until the service knows of a paid order, but no longer than ten seconds', async () => {
  pay.mockResolvedValue(true)
  const open = { code: 200, data: { orderNo: '1' } }
  const refusals = [{ code: 429, msg: '操作过于频繁' }, { code: 500, msg: '系统繁忙' }, open]
  const fetch = vi.fn<() => Promise<Response>>(async () =>
    Response.json(refusals.pop() ?? { code: 400, msg: '已支付' }),
  )
  vi.stubGlobal('fetch', fetch)
  const start = Date.now()
  expect(await take(true, 'order')).toEqual([])
  expect([fetch.mock.calls.length, Date.now() - start < 4000]).toEqual([4, true])

  fetch.mockImplementation(async () => Response.json(open))
  await take(true, 'order')
  expect([Date.now() - start < 15_000, shownLoading.value]).toEqual([true, ''])
  // Its money may be on the way still. Something else can be paid without a question.
  const asked = [expect.stringContaining('的付款 ￥50.00 还没有结果')]
  expect([await take(false, 'order'), await take()]).toEqual([asked, []])
})

test('a success that comes after "no result" is told when it comes, and not asked about any more', async () => {
  pay.mockResolvedValueOnce(undefined)
  await take()
  balance = 10_000
  pay.mock.lastCall![0]()
  await vi.advanceTimersByTimeAsync(0)
  expect(shownDialog.value?.text).toBe('刚才的付款已经成功')
  shownDialog.value?.answer(true)
  expect(await mayPay('recharge')).toBe(true)
})
