import { expect, test } from 'vitest'
import { sheetCells } from './sheetCells'

const area = (startRow: number, startCol: number, endRow: number, endCol: number) => ({
  startRow,
  startCol,
  endRow,
  endCol,
})

test('a merged area is one cell, as far as there are values', () => {
  const rows = [
    ['桩基', null, '数量'],
    [null, null, 12],
    ['合计', null, 12],
  ]
  const shown = sheetCells({ rows, merges: [area(0, 0, 1, 1), area(2, 0, 2, 1), area(0, 2, 0, 9)] })
  expect(shown.map((row) => row.map(({ text, colspan, rowspan }) => [text, colspan, rowspan]))).toEqual([
    [
      ['桩基', 2, 2],
      ['数量', 1, 1],
    ],
    [['12', 1, 1]],
    [
      ['合计', 2, 1],
      ['12', 1, 1],
    ],
  ])
})

test('areas over areas, which no table has, do not hold up the phone', () => {
  const rows = Array.from({ length: 1000 }, () => [...Array(999), 1])
  const merges = Array.from({ length: 1000 }, (_, i) => area(i, 999 - i, 999, 999))
  expect(sheetCells({ rows, merges })).toHaveLength(1000)
}, 10_000)
