import { expect, test } from 'vitest'
import { changeSalary, formatbytes, numberFormat, sexAndYears } from './filters'

test.each([
  [undefined, 0],
  [0, 0],
  [9999, 9999],
  [10000, '1.00万'],
  [12345, '1.23万'],
  [123456789, '1.23亿'],
  [2.5e12, '2.50万亿'],
  [1e17, '100000.00万亿'],
])('numberFormat(%s) is %s', (count, text) => expect(numberFormat(count)).toBe(text))

test.each([
  [undefined, ''],
  ['面议', '面议'],
  ['3000元以下', '3K以下'],
  ['1500元-2000元', '1.5-2K'],
  ['8000-10000', '8-10K'],
  ['20000以上', '20000以上'],
  ['两万以上', '两万以上'],
  ['一万-两万', '一万-两万'],
  ['20000元以上', '20000元以上'],
  ['5000元', '5000元'],
  ['按项目-另议', '按项目-另议'],
])('changeSalary(%s) is %s', (salary, text) => expect(changeSalary(salary)).toBe(text))

test.each([
  [0, '0 B'],
  [undefined, '0 B'],
  [5, '5.00 B'],
  [12, '12.0 B'],
  [999, '999 B'],
  [1234, '1.23 KB'],
  [999999, '1.00 MB'],
  [2.5e6, '2.50 MB'],
])('formatbytes(%s) is %s', (bytes, text) => expect(formatbytes(bytes)).toBe(text))

test.each([
  [1, 12, '男 | 从业12年'],
  [2, -1, '女 | 未知'],
  [undefined, 0, '未知 | 未知'],
])('sexAndYears(%s, %s) is %s', (sex, years, text) => expect(sexAndYears(sex, years)).toBe(text))
