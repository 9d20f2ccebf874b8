import { afterEach, expect, test, vi } from 'vitest'
import { pay } from '.'

vi.mock('../native', () => ({ isPhone: true, systemName: 'ios' }))
type Answer = (result?: { resultStatus: string }) => void
const payment = vi.fn<(order: string, paid: Answer, unpaid: Answer) => void>()
vi.stubGlobal('cordova', { plugins: { alipay: { payment } } })
vi.useFakeTimers()
afterEach(() => vi.restoreAllMocks())

const turn = (hidden: boolean) => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden)
  document.dispatchEvent(new Event('visibilitychange'))
}

test('who comes back from the payment app without an answer can go on; an answer on the way still counts', async () => {
  const left = pay('alipay', 'order')
  turn(true)
  await vi.advanceTimersByTimeAsync(600_000)
  turn(false)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await left).toBeUndefined()
  const paid = pay('alipay', 'order')
  turn(true)
  await vi.advanceTimersByTimeAsync(60_000)
  turn(false)
  await vi.advanceTimersByTimeAsync(1000)
  payment.mock.lastCall![1]()
  expect(await paid).toBe(true)
})

test('who looks into our app before paying is heard, and a payment app that does not open holds nobody up', async () => {
  const late = vi.fn<() => void>()
  const paid = pay('alipay', 'order', late)
  turn(true)
  turn(false)
  await vi.advanceTimersByTimeAsync(6000)
  expect(await paid).toBeUndefined()
  payment.mock.lastCall![1]()
  await vi.advanceTimersByTimeAsync(0)
  expect(late).toHaveBeenCalledTimes(1)

  const silent = pay('alipay', 'order', late)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await silent).toBeUndefined()
  // Said of a request that was dropped for the next one, though it may be paid.
  payment.mock.lastCall![2]({ resultStatus: '4000' })
  await vi.advanceTimersByTimeAsync(0)
  expect(late).toHaveBeenCalledTimes(1)
})

test.each([
  ['4000', false],
  ['6001', false],
  ['8000', undefined],
  ['6004', undefined],
])('what Alipay says by %s is %s', async (resultStatus, outcome) => {
  const paid = pay('alipay', 'order')
  payment.mock.lastCall![2]({ resultStatus })
  expect(await paid).toBe(outcome)
})
