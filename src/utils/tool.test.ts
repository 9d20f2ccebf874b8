import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import * as tool from './tool'

test('what counts as empty', () => {
  const values = [undefined, null, 'null', 'NULL', ' ', '', [], {}, 0, false, 'a', [0], { a: 0 }]
  expect(values.filter(tool.UnNullString)).toEqual([{}, 0, false, 'a', [0], { a: 0 }])
  expect(values.filter(tool.UnNullArray)).toEqual(['null', 'NULL', ' ', {}, 'a', [0], { a: 0 }])
  expect([undefined, null, {}, { a: undefined }].filter(tool.UnNullObject)).toEqual([{ a: undefined }])
  const records = [undefined, {}, { a: 1, b: true, c: '', d: [], e: null }, { a: 0, b: 'b' }, { a: [0] }]
  expect(records.filter(tool.UnNullObjectValues)).toEqual([{ a: 0, b: 'b' }, { a: [0] }])
})

describe('dates', () => {
  const day = 86400

  beforeEach(() => void vi.useFakeTimers({ now: new Date('2024-02-29T12:00:00+08:00') }))
  afterEach(() => void vi.useRealTimers())

  test('today', () => {
    expect(tool.getDate()).toBe('2024/02/29')
    expect(tool.getNewTime()).toBe('2024-02-29')
    expect(tool.timeStamp(Date.now() + day * 1000)).toBe('2024-03-01 ')
    // 2026 has no 29 February.
    expect(['start', 'end', ''].map(tool.getTimeDate)).toEqual(['1964-02-29', '2026-03-01', '2024-02-29'])
  })

  test.each([
    [90061, undefined, '01:01:01:01'],
    [125, 'hh:mm', '00:02'],
    [100 * day, 'dd天', '100天'],
    [59.6, 'mm:ss', '01:00'],
    [125, 'h m', 'h m'],
  ])('formatDuring(%s, %s) is %s', (seconds, pattern, text) => expect(tool.formatDuring(seconds, pattern)).toBe(text))

  test.each([
    [-day, '现在'],
    [59, '现在'],
    [60, '1分钟前'],
    [3581, '59分钟前'],
    [3599, '1小时前'],
    [2 * day, '2天前'],
    [60 * day, '2月前'],
    [400 * day, '1年前'],
    [NaN, ''],
  ])('timeCalculation over %s seconds is %s', (age, text) =>
    expect(tool.timeCalculation('1970-01-01 08:00:00', age * 1000)).toBe(text),
  )

  test.each([
    ['2024-02-29 12:05:00', '0分钟前'],
    ['2024-02-29 11:00:01', '59分钟前'],
    ['2024-02-29 11:00:00', '1小时前'],
    ['2024-02-28 12:00:00', '1天前'],
    ['2024-01-20 12:00:00', '2024-01-20'],
    ['2024-02-29', '12小时前'],
    ['昨天 下午', '昨天'],
    [undefined, ''],
  ])('changeTimeEven(%s) is %s', (time, text) => expect(tool.changeTimeEven(time)).toBe(text))

  test('countDown ends at 0', () => {
    const callback = vi.fn<(left: number) => void>()
    tool.countDown(3, callback)
    vi.advanceTimersByTime(10_000)
    expect(callback.mock.calls).toEqual([[2], [1], [0]])
    expect(vi.getTimerCount()).toBe(0)
  })
})

test('guid', () => {
  expect(tool.guid()).toMatch(/^u[\dA-Za-z]{31}$/)
  expect(tool.guid(16)).toMatch(/^u[\dA-Za-z]{15}$/)
  expect(tool.guid(500, false, 10)).toMatch(/^\d{500}$/)
  expect(tool.guid(0, false)).toMatch(/^[\dA-F]{8}-[\dA-F]{4}-4[\dA-F]{3}-[89AB][\dA-F]{3}-[\dA-F]{12}$/)
})

test.each([
  ['a.b.docx', 'word'],
  ['https://a.cn/p.jpeg', 'image'],
  ['a.xls', 'exce'],
  ['a.PDF', 'other'],
  ['constructor', 'other'],
  ['a.', false],
  [undefined, false],
])('matchType(%s) is %s', (name, type) => expect(tool.matchType(name)).toBe(type))

test.each([
  [0, ''],
  [10, '一十'],
  ['0105', '一百零五'],
  [1010, '一千一十'],
  [10001, '一万零一'],
  [100000, '一十万'],
  [123456789, '一亿二千三百四十五万六千七百八十九'],
  [1000000000000, '一万亿'],
  [1.05, '一点零五'],
  ['', ''],
  [-1, '零'],
])('NoToChinese(%s) is %s', (number, text) => expect(tool.NoToChinese(number)).toBe(text))

test('checkBankno', () => {
  const numbers = ['4111111111111111', '79927398713', '4111111111111112', '79927398710', '411111111111111a', '']
  expect(numbers.filter(tool.checkBankno)).toEqual(['4111111111111111', '79927398713'])
})

test('texts cut for display', () => {
  expect(['2024-03-05T08:00', '2024-03-05', undefined].map(tool.timeInterception)).toEqual([
    '2024-03-05',
    '2024-03-05',
    undefined,
  ])
  expect(['江苏省,南京市-鼓楼', '江苏省-南京市', '江苏省', ''].map(tool.backRegionEven)).toEqual([
    '江苏省',
    '江苏省',
    '江苏省',
    '',
  ])
  expect(tool.replaceStr('a,b,c', '$&')).toBe('a$&b$&c')
  expect(tool.stringReplace('0123456789', 5)).toBe('0123456789')
  expect(tool.stringReplace('0123456789a', 5)).toBe('01234...')
})

test('calculationDistance from Shanghai to Beijing, and next door', () => {
  expect(tool.calculationDistance(121.4737, 31.2304, 39.9042, 116.4074) / 1000).toBeCloseTo(1067, -1)
  expect(tool.calculationDistance(118.79, 32.05, 32.051, 118.79)).toBe(111)
})
