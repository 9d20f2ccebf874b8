import { expect, test } from 'vitest'
import { cleanMarkup, tidyNews } from './cleanMarkup'

const long = 200_000
test.each([
  ['塔吊&nbsp;操作 | \n', '塔吊操作\n'],
  ['一\n | \n \r\n二', '一\n\n二'],
  ['价格 | 单位', '价格 | 单位'],
  // These took minutes.
  [`${' '.repeat(long)}x`, `${' '.repeat(long)}x`],
  [`${'\n'.repeat(long)}x`, `${'\n'.repeat(long)}x`],
])('news lose the spacing of other sites, however long it is', (news, tidied) => {
  expect(tidyNews(news) === tidied).toBe(true)
})

test('typed signs that are no markup are shown', () => {
  expect(cleanMarkup('<BIM>按<GB 50300-2013>，<li@qq.com>')).toBe('&lt;BIM>按&lt;GB 50300-2013>，&lt;li@qq.com>')
  expect(cleanMarkup('a.cn?id=8&region=52&lt;')).toBe('a.cn?id=8&amp;region=52&lt;')
})
