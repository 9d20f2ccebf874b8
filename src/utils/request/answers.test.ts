import { expect, test } from 'vitest'
import { fromJson, recordOf, rowsOf } from './answers'

const row = { id: '1', children: [] }
test.each([
  ['null', undefined, []],
  ['"维护中"', undefined, []],
  ['[]', undefined, []],
  ['[{ "id": "1" }, null]', undefined, [{ id: '1' }]],
  [
    '[{ "id": 1, "userId": -1, "user_id": 2, "paid": 3 }]',
    undefined,
    [{ id: '1', userId: '-1', user_id: '2', paid: 3 }],
  ],
  ['{ "records": null }', {}, []],
  ['{ "records": "" }', { records: '' }, []],
  ['{ "records": [{ "id": "1", "createTime": null, "children": [null] }] }', { records: [row] }, [row]],
])('of %s the record and the rows', (text, record, rows) => {
  const data = fromJson<{ records: unknown[] }>(text)
  expect(recordOf(data)).toStrictEqual(record)
  expect(rowsOf(data)).toStrictEqual(rows)
})
