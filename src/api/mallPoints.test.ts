/*
 * Checks label lookup, signs and entry order of the points table.
 */
import { expect, test } from 'vitest'
import { Enum, IntegralBusType, signOf } from './mallPoints'

test('finds a type only by its exact value', () => {
  expect([2, '2', 9, null, undefined].map((type) => IntegralBusType.getLabelByValue(type))).toEqual([
    '积分兑换',
    '',
    '',
    '',
    '',
  ])
  // Only 1 and 4 give a plus; the string '1' and undefined fall through to minus.
  expect([0, 1, 2, 3, 4, 5, '1', undefined].map(signOf).join('')).toBe('-+--+---')
})

test('adding an existing entry again keeps its position', () => {
  const table = new Enum().add('A', '甲', 1).add('B', '乙', 2).add('A', '丙', 3)
  expect(Object.entries(table)).toEqual([
    ['A', { label: '丙', value: 3 }],
    ['B', { label: '乙', value: 2 }],
  ])
})
