import { expect, test } from 'vitest'
import { fenOf, typedAmount } from './typedAmount'

test.each([
  ['12.345', '12.34', 1234],
  ['0.29', '0.29', 29],
  ['05', '5', 500],
  ['0007', '7', 700],
  ['00.5', '0.5', 50],
  ['.5', '0', 0],
  ['', '0', 0],
  ['1..2.3', '1.23', 123],
  ['12a元', '12', 1200],
  ['8.', '8.', 800],
  ['abc', '0', 0],
  ['1999999.99', '1999999.99', 199999999],
])('%s shows %s and sends %i fen', (typed, shown, fen) => {
  expect([typedAmount(typed), fenOf(typedAmount(typed))]).toEqual([shown, fen])
})
