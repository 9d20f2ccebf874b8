import { expect, test, vi } from 'vitest'
import { daysUntil } from './daysUntil'

test.each([
  ['2026-03-22 09:00:00', 1],
  ['2026-03-21 08:00:00', 0],
  ['2026-03-20 23:59:59', undefined],
  ['2027-03-21', 365],
  ['', undefined],
  [null, undefined],
])('on the evening of 21 March, to an exam at "%s" are %s days', (time, days) => {
  vi.setSystemTime(new Date('2026-03-21T23:30:00+08:00'))
  expect(daysUntil(time)).toBe(days)
  vi.useRealTimers()
})
