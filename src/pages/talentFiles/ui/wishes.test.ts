import { expect, test } from 'vitest'
import { namesOf, optionsWith } from './wishes'

const offered = [
  { value: '11', label: '北京市' },
  { value: '52', label: '贵州省' },
]

test.each([
  ['an offered region', '52', '贵州省', {}],
  ['a region that is no longer offered', '5203,52,5201', '贵阳市,遵义市,贵州省', { 5201: '贵阳市', 5203: '遵义市' }],
  ['another region of the same name', '1101', '北京市', { 1101: '北京市' }],
  ['a region without a name', '5201', '', { 5201: '5201' }],
])('the options keep %s', (_, keys, names, kept: Record<string, string>) => {
  const options = optionsWith(offered, keys, names)
  expect(options.slice(0, -2)).toEqual(Object.entries(kept).map(([value, label]) => ({ value, label })))
  expect(namesOf(keys.split(','), options)).toBe(names || keys)
})
