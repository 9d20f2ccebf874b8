import './alipay' // So that paying needn't wait for it.
import { afterEach, expect, test, vi } from 'vitest'
import { pay } from '.'

vi.mock('../native', () => ({ isPhone: true, systemName: 'ios' }))
let answer: (status: string) => void
vi.mock('./alipay', () => ({
  Alipay: { pay: () => new Promise((settle) => (answer = (status) => settle({ status }))) },
}))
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
  answer('9000')
  expect(await paid).toBe(true)
})

test('who looks into our app before paying is heard, and a payment app that does not open holds nobody up', async () => {
  const late = vi.fn<() => void>()
  const paid = pay('alipay', 'order', late)
  turn(true)
  turn(false)
  await vi.advanceTimersByTimeAsync(6000)
  expect(await paid).toBeUndefined()
  answer('9000')
  await vi.advanceTimersByTimeAsync(0)
  expect(late).toHaveBeenCalledTimes(1)

  const silent = pay('alipay', 'order', late)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await silent).toBeUndefined()
  // Said of a request that was dropped for the next one, though it may be paid.
  answer('4000')
  await vi.advanceTimersByTimeAsync(0)
  expect(late).toHaveBeenCalledTimes(1)
})

test.each([
  ['4000', false],
  ['6001', false],
  ['8000', undefined],
  ['6004', undefined],
])('what Alipay says by %s is %s', async (status, outcome) => {
  const paid = pay('alipay', 'order')
  await vi.advanceTimersByTimeAsync(0)
  answer(status)
  expect(await paid).toBe(outcome)
})
