import { expect, test } from 'vitest'
import { tidyNews } from './cleanMarkup'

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
