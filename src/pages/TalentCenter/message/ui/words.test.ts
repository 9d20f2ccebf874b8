import { expect, test } from 'vitest'
import type { Conversation } from '@/platform/messaging'
import { chatTime, titleOf } from './words'

const userProfile = { userID: '7', nick: '杨秀芬' }
test.each<[Partial<Conversation>, string]>([
  [{ type: '@TIM#SYSTEM' }, '系统通知'],
  [{ type: 'C2C', remark: '杨工', userProfile }, '杨工'],
  [{ type: 'C2C', remark: '', userProfile }, '杨秀芬'],
  [{ type: 'C2C', userProfile: { userID: '7', nick: '' } }, '7'],
  [{ type: 'GROUP', groupProfile: { groupID: 'g1', name: '平台客服' } }, '平台客服'],
  [{ type: 'GROUP', groupProfile: { groupID: 'g1', name: '' } }, 'g1'],
])('%o is called %s', (conversation, title) => expect(titleOf(conversation as Conversation)).toBe(title))

const now = new Date(2026, 0, 2, 9, 0)
test.each([
  [new Date(2026, 0, 2, 0, 5), '00:05', '00:05'],
  [new Date(2026, 0, 1, 23, 59), '昨天 23:59', '昨天'],
  [new Date(2025, 11, 31, 8, 0), '2025年12月31日 08:00', '2025年12月31日'],
  // The phone's clock may be behind.
  [new Date(2026, 0, 2, 9, 3), '09:03', '09:03'],
])('%s', (time, long, short) => {
  const seconds = time.getTime() / 1000
  expect([chatTime(seconds, false, +now), chatTime(seconds, true, +now)]).toEqual([long, short])
})
