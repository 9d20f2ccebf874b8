import { afterEach, expect, test, vi } from 'vitest'
import { ageOf, calendarAge, dotted, monthOf, workYears } from './cvDates'

afterEach(() => void vi.useRealTimers())

test.each([
  ['2024-05-19', '1990-05-20', 33, 34],
  ['2024-05-20', '1990-05-20', 34, 34],
  ['2024-01-02', '1990-12-31', 33, 34],
  ['2024-01-02', '', undefined, 0],
  ['2024-01-02', null, undefined, 0],
])('on %s, somebody born on %s is %s, or %s by year', (today, birthday, full, counted) => {
  vi.useFakeTimers({ now: new Date(`${today}T00:30:00+08:00`) })
  expect([ageOf(birthday), calendarAge(birthday)]).toEqual([full, counted])
})

test('counts work years of 365 days from the last entry of the list, even if it is not the oldest', () => {
  const work = [{ startTime: '2020-01' }, { startTime: '2015-07' }]
  const on = (time: string, entries: Parameters<typeof workYears>[0]) => {
    vi.useFakeTimers({ now: new Date(time) })
    return workYears(entries)
  }
  expect(on('2024-06-27T23:59:59+08:00', work)).toBe(8)
  expect(on('2024-06-28T00:00:00+08:00', work)).toBe(9)
  expect([undefined, null, [], [{}], [{ startTime: '至今' }], [{ startTime: '2030-01' }]].map(workYears)).toEqual(
    Array(6).fill(0),
  )
})

test.each([
  ['2015-09-01', '2015.09.01', '2015-09'],
  ['2015-09', '2015.09', '2015-09'],
  ['至今', '至今', '至今'],
  [undefined, '', '未知'],
])('%s is %s as a date and %s as a month', (date, dots, month) =>
  expect([dotted(date), monthOf(date)]).toEqual([dots, month]),
)
