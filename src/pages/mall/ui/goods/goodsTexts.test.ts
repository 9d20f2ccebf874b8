import { expect, test } from 'vitest'
import { skuText } from '../variants/skuText'
import { commentCount, dispatchCity, distanceText, goodsTitle } from './goodsTexts'
import { goodsByPlace } from './places'

test.each([
  [goodsTitle({ brand: 'ABCD', name: '水泥' }), 'ABCD水泥'],
  [goodsTitle({ brand: 'ABCDE', name: '水泥' }), 'ABCD...水泥'],
  [goodsTitle({ name: '水泥' }), '水泥'],
  [dispatchCity('江苏省南京市鼓楼区'), '南京'],
  [dispatchCity('南京市鼓楼区'), ''],
  [commentCount(999), '999'],
  [commentCount(1000), '999+'],
  [commentCount(0), ''],
  [distanceText(999), '999m'],
  [distanceText(1500), '1.50km'],
  [skuText('{"颜色":"红色","长度":"100米"}'), '红色,100米'],
  [skuText('{"颜色":'), ''],
])('%s', (text, shown) => expect(text).toBe(shown))

test('goods in one yard share its mark; those without a whole position have none', () => {
  const at = (id: string, coordinate?: unknown[]) => ({ id, goodsNature: 1, name: id, coordinate }) as never
  const all = [at('a', [106.7, 26.5, '一号场']), at('b', [106.7, 26.5]), at('c'), at('d', [106.7, 26.5, '一号场'])]
  expect(goodsByPlace(all).map(({ goods }) => goods.map(({ id }) => id))).toEqual([['a', 'd']])
})
