import { expect, test } from 'vitest'
import { byDay } from './byDay'

test('footprints stand under their days, whatever the order and the page on which they came', () => {
  const row = (id: string, updateTime: string) => ({ id, updateTime })
  const [a, b, c, d] = [
    row('a', '2026-05-03 18:00:00'),
    row('b', '2026-05-05 09:00:00'),
    row('c', '2026-05-03 07:00:00'),
    row('d', '2026-05-01 07:00:00'),
  ]
  expect(
    byDay([
      [a!, b!],
      [c!, d!],
    ]),
  ).toEqual([
    [
      { day: '2026-05-03', rows: [a, c] },
      { day: '2026-05-05', rows: [b] },
    ],
    [{ day: '2026-05-01', rows: [d] }],
  ])
})
