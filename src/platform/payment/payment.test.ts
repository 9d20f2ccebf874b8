import { afterEach, expect, test, vi } from 'vitest'
import { pay } from '.'

vi.mock('../native', () => ({ isPhone: true, systemName: 'ios' }))
const payment = vi.fn<(order: string, paid: (result: string) => void) => void>()
vi.stubGlobal('cordova', { plugins: { alipay: { payment } } })
vi.useFakeTimers()
afterEach(() => vi.restoreAllMocks())

const turn = (hidden: boolean) => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden)
  document.dispatchEvent(new Event('visibilitychange'))
}

test('who comes back from the payment app without an answer can go on; an answer on the way still counts', async () => {
  const outcome = vi.fn<(how: string) => void>()
  const start = () =>
    pay('alipay', 'order').then(
      () => outcome('paid'),
      () => outcome('open'),
    )
  const left = start()
  turn(true)
  await vi.advanceTimersByTimeAsync(600_000)
  expect(outcome).not.toHaveBeenCalled()
  turn(false)
  await vi.advanceTimersByTimeAsync(10_000)
  await left
  const paid = start()
  turn(true)
  turn(false)
  await vi.advanceTimersByTimeAsync(1000)
  payment.mock.lastCall![1]('9000')
  await paid
  expect(outcome.mock.calls).toEqual([['open'], ['paid']])
})
