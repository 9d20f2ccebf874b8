import { expect, test } from 'vitest'
import { addressOf } from './collections'

test.each([
  ['vuzu', {}, 'https://www.kestova.example/h5?id=7'],
  ['kpzx_live', {}, 'https://www.kestova.example/px/#/pages/videoTab/detile/backLiveDetile?id=7'],
  [
    'kpzx_paper',
    { title: '真题？&#1' },
    'https://www.kestova.example/px/#/pages/brushModelTest/practiceTest?typeEnname=PRACTOSE&paperId=7&title=%E7%9C%9F%E9%A2%98%EF%BC%9F%26%231',
  ],
  ['rczx_post', { orderNo: 'ZW1' }, 'https://www.kestova.example/h5/yhzx/#/pages/recruit/recruitDetile?orderNo=ZW1'],
  ['unknown', {}, undefined],
])('a collected %s is shown at its address', (moduleType, content, address) =>
  expect(addressOf({ id: '1', moduleType, content: { id: '7', ...content } })).toBe(address),
)
