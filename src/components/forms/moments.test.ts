import { expect, test } from 'vitest'
import { momentParts, momentText, momentWheels, type MomentKind } from './moments'

test.each<[MomentKind, string, string | undefined, string | undefined, string]>([
  // kind, selected, min, max, result
  ['date', '1931-02-03', undefined, undefined, '1931-02-03'],
  ['date', '2024-02-31', undefined, undefined, '2024-02-29'],
  ['date', '2026-05-20', '1979-01-01', '2026-05-04', '2026-05-04'],
  ['date', '2026-05', '', undefined, '2026-05-01'],
  ['month', '2015-09-01 00:00:00', '2016-03', undefined, '2016-09'],
  ['month', '2027-01', '2027-02', '2026-12', '2027-02'],
  ['datetime', '2026-05-01 07:59:59', '2026-05-01 08:30:10', undefined, '2026-05-01 08:59:00'],
  ['datetime', '2026-05-02 00:00', '2026-05-01 08:30:10', undefined, '2026-05-02 00:00:00'],
  ['time', '9:30', undefined, '09:00', '09:00:00'],
])('the %s %s between %s and %s becomes %s', (kind, selected, min, max, result) =>
  expect(momentText(kind, momentWheels(kind, momentParts(selected)!, min, max).at)).toBe(result),
)

test('pickers offer nothing outside the bounds', () => {
  const ends = (selected: string) =>
    momentWheels('datetime', momentParts(selected)!, '2026-11-29 22:58', '2027-01-02').columns.map((column) =>
      [column[0]!, column.at(-1)!].map(({ text }) => text).join('-'),
    )
  expect(ends('2026-11-29 22:59')).toEqual(['2026年-2027年', '11月-12月', '29日-30日', '22时-23时', '58分-59分'])
  expect(ends('2027-01-02 12:00')).toEqual(['2026年-2027年', '01月-01月', '01日-02日', '00时-23时', '00分-59分'])
})
