import { expect, test } from 'vitest'
import type { SkuVO } from '@/api/mall'
import { matrixOf } from './specifications'

const sku = (field: string | object, stock = 5) =>
  ({ field: typeof field === 'string' ? field : JSON.stringify(field), stock }) as SkuVO
const [redLong, redShort, blueLong] = [
  sku({ 颜色: '红', 长度: '100米' }),
  sku({ 颜色: '红', 长度: '50米' }, 0),
  sku({ 颜色: '蓝', 长度: '100米' }),
]
const wires = matrixOf([redLong, redShort, blueLong])

test('specifications and their values stand in the order in which the variants name them', () => {
  expect(wires.groups).toEqual([
    { name: '颜色', values: ['红', '蓝'] },
    { name: '长度', values: ['100米', '50米'] },
  ])
})

test.each([
  ['with nothing chosen everything can be', {}, '红 蓝 100米 50米', undefined],
  ['what is sold out, or was never made, ends the choice', { 颜色: '红' }, '红 蓝 100米', undefined],
  ['the other way round, too', { 长度: '50米' }, '100米 50米', undefined],
  ['a whole choice is a variant', { 颜色: '蓝', 长度: '100米' }, '红 蓝 100米', blueLong],
  ['one that is not made is none', { 颜色: '蓝', 长度: '50米' }, '100米', undefined],
])('%s', (_, chosen, open, found) => {
  const values = wires.groups.flatMap(({ name, values }) =>
    values.filter((value) => wires.canChoose(chosen as Record<string, string>, name, value)),
  )
  expect(values.join(' ')).toBe(open)
  expect(wires.find(chosen as Record<string, string>)).toBe(found)
})

test('goods of one kind need no choice; a variant that cannot be read is never the chosen one', () => {
  const only = sku({})
  expect(matrixOf([only]).find({})).toBe(only)
  expect(matrixOf([]).find({})).toBeUndefined()
  expect(matrixOf([sku('{'), redLong]).find({})).toBeUndefined()
  expect(matrixOf(undefined).groups).toEqual([])
})
