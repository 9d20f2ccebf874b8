import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { toCalendarDate, fromCalendarDate, daysBetween, formatDate, parseTime, thisYear } from './chinaTime'

// Behind China, ahead of it, and China's own zone, which had daylight saving time in the past.
describe.each(['Pacific/Honolulu', 'UTC', 'Asia/Shanghai', 'Pacific/Kiritimati'])('on a phone in %s', (zone) => {
  beforeEach(() => void vi.stubEnv('TZ', zone))
  afterEach(() => {
    vi.useRealTimers()
    vi.unstubAllEnvs()
  })

  test.each([
    ['2026-12-24 10:00:00', '2026-12-24T02:00:00Z'],
    ['2026-12-24T10:00:00.123456', '2026-12-24T02:00:00Z'],
    ['2026/3/5 8:04', '2026-03-05T00:04:00Z'],
    ['1988-07-01', '1988-06-30T16:00:00Z'],
    ['2015-09', '2015-08-31T16:00:00Z'],
    ['0000-00-00 00:00:00', ''],
    ['3天', ''],
    ['长期', ''],
    [null, ''],
    ['2026-03-05T00:04:09.000+0000', '2026-03-05T00:04:09Z'],
  ])('%s was at %s', (text, moment) => expect(parseTime(text)).toBe(Date.parse(moment)))

  test.each([
    ['2024-03-05 08:04:09', undefined, '2024-03-05 08:04:09'],
    ['2024-03-05 08:04:09', 'MM月-dd日', '03月-05日'],
    ['2024-03-05 18:04:09', 'yy/M/d h:m:s', '24/3/5 18:4:9'],
    ['2024-03-05', undefined, '2024-03-05 00:00:00'],
    ['1988-07-01', 'yyyy-MM-dd', '1988-07-01'],
    [0, 'yyyy-MM-dd hh', '1970-01-01 08'],
    [new Date('2026-12-31T16:00:00Z'), undefined, '2027-01-01 00:00:00'],
    ['', undefined, ''],
    [null, undefined, ''],
    ['长期', undefined, ''],
  ])('%s in the pattern %s is %s', (time, pattern, text) => expect(formatDate(time, pattern)).toBe(text))

  test('a day and a year begin at midnight in China', () => {
    const midnight = Date.parse('2026-12-31T16:00:00Z')
    expect(daysBetween(midnight - 1, midnight)).toBe(1)
    expect(daysBetween(midnight, '2027-01-01 23:59:59')).toBe(0)
    expect(daysBetween(midnight, '')).toBe(NaN)
    const yearAt = (now: number) => vi.useFakeTimers({ now }) && thisYear()
    expect([midnight - 1, midnight].map(yearAt)).toEqual([2026, 2027])
  })

  test.each(['2026-12-24 00:00:00', '2026-12-24 23:59:59'])('at %s the calendar shows the 24th', (time) => {
    expect(toCalendarDate(time)).toEqual(new Date(2026, 11, 24))
    expect(formatDate(fromCalendarDate(toCalendarDate(time)))).toBe('2026-12-24 00:00:00')
  })
})
