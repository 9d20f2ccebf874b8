import { expect, test } from 'vitest'
import type { Conversation } from '@/platform/messaging'
import { parseTime } from '@/utils/chinaTime'
import { chatTime, titleOf } from './messageTexts'

const userProfile = { userID: '7', nick: '杨秀芬' }
test.each<[Partial<Conversation>, string]>([
  [{ type: '@TIM#SYSTEM' }, '系统通知'],
  [{ type: 'C2C', remark: '杨工', userProfile }, '杨工'],
  [{ type: 'C2C', remark: '', userProfile }, '杨秀芬'],
  [{ type: 'C2C', userProfile: { userID: '7', nick: '' } }, '7'],
  [{ type: 'GROUP', groupProfile: { groupID: 'g1', name: '平台客服' } }, '平台客服'],
  [{ type: 'GROUP', groupProfile: { groupID: 'g1', name: '' } }, 'g1'],
])('%o has the title %s', (conversation, title) => expect(titleOf(conversation as Conversation)).toBe(title))

const now = parseTime('2026-01-02 09:00')
test.each([
  ['2026-01-02 00:05', '00:05', '00:05'],
  ['2026-01-01 23:59', '昨天 23:59', '昨天'],
  ['2025-12-31 08:00', '2025年12月31日 08:00', '2025年12月31日'],
  // The phone's clock may be slow.
  ['2026-01-02 09:03', '09:03', '09:03'],
])('%s', (time, long, short) => {
  const seconds = parseTime(time) / 1000
  expect([chatTime(seconds, false, now), chatTime(seconds, true, now)]).toEqual([long, short])
})
