import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { formatDate, syncClock } from '@/utils/chinaTime'
import { useExamClock } from './useExamClock'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-21T09:00:00') }))
afterEach(() => void vi.useRealTimers())

/** An exam of `minutes` that began `used` seconds ago. */
function exam(minutes: number, used = 0) {
  const [onLastQuarter, onTimeUp] = [vi.fn<() => void>(), vi.fn<() => void>()]
  const clock = effectScope().run(() => useExamClock({ onLastQuarter, onTimeUp }))!
  clock.run(formatDate(Date.now() - used * 1000, 'yyyy-MM-ddThh:mm:ss'), minutes)
  return { ...clock, onLastQuarter, onTimeUp }
}
async function pass(seconds: number) {
  for (let i = 0; i < seconds; i++) {
    vi.advanceTimersByTime(1000)
    await nextTick()
  }
}

test.each([
  [90, 0, '90:00'],
  [90, 100, '88:20'],
  [60, 2000, '26:40'],
  [120, -7200, '120:00'],
  [60, 9000, '00:00'],
])('an exam of %i minutes that began %i seconds ago has %s left', (minutes, used, left) => {
  expect(exam(minutes, used).time.value).toBe(left)
})

test('a clock that is ten minutes ahead takes nothing off the time', () => {
  const real = Date.now() - 600_000
  syncClock(new Date(real).toUTCString())
  const { time, run } = exam(60)
  run(formatDate(real), 60)
  expect(time.value).toBe('60:00')
  syncClock(new Date().toUTCString())
})

test('the last fifteen minutes are told once, and not of an exam that has no more', async () => {
  const [long, short] = [exam(16), exam(15)]
  await pass(180)
  expect(long.onLastQuarter).toHaveBeenCalledTimes(1)
  expect(short.onLastQuarter).not.toHaveBeenCalled()
})

test('the time runs on while the phone sleeps, and ends once', async () => {
  const { time, onTimeUp } = exam(30)
  vi.setSystemTime(Date.now() + 20 * 60_000)
  await pass(1)
  expect(time.value).toBe('09:59')
  vi.setSystemTime(Date.now() + 20 * 60_000)
  await pass(5)
  expect(onTimeUp).toHaveBeenCalledTimes(1)
})

test('an exam without a length never ends, and a time that ran out before ends at once', async () => {
  const [endless, gone] = [exam(NaN), exam(10, 3600)]
  await pass(90)
  expect(endless.onTimeUp).not.toHaveBeenCalled()
  expect(gone.onTimeUp).toHaveBeenCalledTimes(1)
})
