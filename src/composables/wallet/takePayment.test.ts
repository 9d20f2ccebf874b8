import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { confirm, shownDialog, shownToast, toast } from '@/platform/dialogs'
import { useSession } from '@/store/session'
import { paymentKinds, type PaymentKind } from './paymentKinds'
import { takePayment } from './takePayment'

/** Whether the service has the money; undefined if it can't tell. */
let paid: boolean | undefined
const succeed = vi.fn<() => void>()
const pay = vi.fn<(late: () => void) => Promise<boolean | undefined>>()

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  paid = false
  succeed.mockReset()
  pay.mockReset()
  const isPaid = async () => paid ?? Promise.reject(new Error('busy'))
  for (const kind of Object.keys(paymentKinds) as PaymentKind[])
    vi.spyOn(paymentKinds[kind], 'isPaid').mockImplementation(isPaid)
})
afterEach(() => void vi.useRealTimers())

/** Taps, and answers the dialog if there is one. Returns whether it was paid, and what the user read. */
async function tap(what?: string, yes = false) {
  const result = takePayment({ kind: 'recharge', paidFor: what ? [what] : undefined, succeed }, pay)
  await vi.advanceTimersByTimeAsync(0)
  const told = shownDialog.value?.title ?? shownDialog.value?.text
  shownDialog.value?.answer(yes)
  return [await result, told]
}
const isOpen = [undefined, '充值结果还没有确认']

test('shows the result of a payment that arrives late, and does not repeat it', async () => {
  pay.mockRejectedValue(new Error('lost'))
  expect([await tap(), await tap()]).toEqual([isOpen, isOpen])
  paid = true
  expect(await tap()).toEqual([undefined, '上次的充值已经成功。要再充值一次吗？'])
  expect([pay.mock.calls.length, succeed.mock.calls.length]).toEqual([1, 1])
})

test('holds back payments for the same thing, but not for another one or by another user', async () => {
  pay.mockResolvedValueOnce(undefined).mockResolvedValue(true)
  expect([await tap('1'), await tap('1')]).toEqual([isOpen, isOpen])
  expect(await tap('2')).toEqual([true, undefined])
  useSession().userInfo = { userId: '2' }
  expect(await tap('1')).toEqual([true, undefined])
  useSession().userInfo = {}
})

test('lets the user decide after a minute if the service can not tell', async () => {
  paid = undefined
  pay.mockResolvedValueOnce(undefined).mockResolvedValue(true)
  expect([await tap(), await tap()]).toEqual([isOpen, isOpen])
  await vi.advanceTimersByTimeAsync(61_000)
  const question = '还查不到上次的充值有没有成功，请先到“我的钱包”看看余额。要再充值一次吗？'
  expect([await tap(), await tap(undefined, true)]).toEqual([
    [undefined, question],
    [true, question],
  ])
})

test("doesn't repeat a payment that the service's records don't show yet", async () => {
  pay.mockResolvedValue(true)
  expect([await tap(), await tap()]).toEqual([[true, undefined], isOpen])
  await vi.advanceTimersByTimeAsync(61_000)
  expect(await tap()).toEqual([undefined, expect.stringContaining('要再充值一次吗？')])
  expect(pay).toHaveBeenCalledTimes(1)
})

test('hides the error message if the payment turns out to have succeeded', async () => {
  paid = true
  pay.mockImplementationOnce(async () => void toast('系统错误！'))
  expect(await tap()).toEqual([true, undefined])
  expect(shownToast.value).toBeUndefined()
})

test('refuses a second payment while the first is running', async () => {
  let answer: (isPaid: boolean) => void = () => {}
  pay.mockReturnValue(new Promise((settle) => (answer = settle)))
  const first = takePayment({ kind: 'recharge', succeed }, pay)
  expect(await tap()).toEqual([undefined, undefined])
  expect([pay.mock.calls.length, shownToast.value?.text]).toEqual([1, '刚才的充值还没有结果，请稍等'])
  answer(true)
  expect(await first).toBe(true)
})

/** A payment whose app answers `late`. It can't be found at the service yet. */
async function payWithoutAnswer() {
  let late = () => {}
  pay.mockImplementationOnce(async (given) => void (late = given)).mockResolvedValue(true)
  const result = takePayment({ kind: 'recharge', succeed }, pay)
  await vi.advanceTimersByTimeAsync(0)
  return { late, result }
}

test('hears a payment app that answers late, and closes the message', async () => {
  const { late, result } = await payWithoutAnswer()
  expect(shownDialog.value?.title).toBe(isOpen[1])
  paid = true
  late()
  expect(await result).toBeUndefined()
  expect([shownDialog.value, succeed.mock.calls.length]).toEqual([undefined, 1])
  expect(await tap()).toEqual([true, undefined])
})

test('an answer that arrives during the look is final', async () => {
  let found: (isPaid: boolean) => void = () => {}
  vi.spyOn(paymentKinds.recharge, 'isPaid').mockReturnValue(new Promise((settle) => (found = settle)))
  const { late } = await payWithoutAnswer()
  late()
  found(false)
  await vi.advanceTimersByTimeAsync(0)
  const told = shownDialog.value?.title
  shownDialog.value?.answer(true)
  expect([told, succeed.mock.calls.length]).toEqual([undefined, 1])
})

test('a late answer closes its own message, not the question before it', async () => {
  const question = confirm({ text: '确定吗？' })
  const { late } = await payWithoutAnswer()
  late()
  await vi.advanceTimersByTimeAsync(0)
  const shown = shownDialog.value?.text
  shownDialog.value?.answer(true)
  await vi.advanceTimersByTimeAsync(0)
  shownDialog.value?.answer(true)
  expect([shown, await question]).toEqual(['确定吗？', true])
})

test("another user's wallet doesn't show whether the payment succeeded", async () => {
  useSession().userInfo = { userId: '1' }
  let lose = () => {}
  pay.mockReturnValueOnce(new Promise((settle) => (lose = () => settle(undefined))))
  const result = takePayment({ kind: 'recharge', succeed }, pay)
  useSession().userInfo = { userId: '2' }
  paid = true
  lose()
  await vi.advanceTimersByTimeAsync(0)
  const told = shownDialog.value?.title
  shownDialog.value?.answer(true)
  useSession().userInfo = {}
  expect([await result, told]).toEqual([undefined, undefined])
})

test("doesn't ask about a payment of last month", async () => {
  pay.mockResolvedValueOnce(undefined).mockResolvedValue(true)
  await tap()
  paid = true
  await vi.advanceTimersByTimeAsync(30 * 86_400_000)
  expect(await tap()).toEqual([true, undefined])
})

test('looks at each earlier payment for the same things', async () => {
  const buy = (...paidFor: string[]) => takePayment({ kind: 'order', paidFor, succeed }, pay)
  const lose = async (goods: string) => {
    const result = buy(goods)
    await vi.advanceTimersByTimeAsync(0)
    shownDialog.value?.answer(false)
    await result
  }
  pay.mockResolvedValue(undefined)
  await lose('1')
  await vi.advanceTimersByTimeAsync(50_000)
  await lose('2')
  await vi.advanceTimersByTimeAsync(20_000)
  void buy('1', '2')
  await vi.advanceTimersByTimeAsync(0)
  const told = shownDialog.value?.title
  shownDialog.value?.answer(false)
  expect([pay.mock.calls.length, told]).toEqual([2, '付款结果还没有确认'])
})
