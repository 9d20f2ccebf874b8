import { expect, test } from 'vitest'
import { allRows } from './allRows'

test.each([
  ['all at once', [{ records: [1, 2], pages: 1 }], [1, 2]],
  [
    'fewer than asked for',
    [
      { records: [1, 2], pages: 2 },
      { records: [3], pages: 2 },
    ],
    [1, 2, 3],
  ],
  ['a plain list', [[1, 2]], [1, 2]],
])('a service that sends %s', async (_, pages, rows) => {
  expect(await allRows(async ({ current }) => ({ code: 200, data: pages[current - 1] as number[] }))).toMatchObject({
    data: rows,
  })
})
