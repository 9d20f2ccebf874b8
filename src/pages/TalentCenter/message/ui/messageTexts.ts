import type { ChatMessage, Conversation, CustomPayload, MessageType, Payloads } from '@/platform/messaging'
import { daysBetween, formatDate } from '@/utils/chinaTime'
import { cardOf } from './cards'

export function titleOf({ type, remark, userProfile, groupProfile }: Conversation) {
  if (type === '@TIM#SYSTEM') return '系统通知'
  if (type === 'C2C') return remark || userProfile?.nick || userProfile?.userID || ''
  return groupProfile?.name || groupProfile?.groupID || ''
}

/** By `operationType`. Other events in a group are not shown. */
const tips: Record<number, string> = {
  1: '加入了会话',
  2: '离开了会话',
  3: '被移出了会话',
  6: '修改了群资料',
}
type Tip = Payloads['TIMGroupTipElem']
/** `nick` is who caused the event, not always the member it is about. */
export function tipOf({ userIDList, operationType }: Tip, { from = '', nick = '' } = {}) {
  const tip = tips[operationType]
  const isMember = nick && (!userIDList || userIDList.includes(from))
  return tip ? `${isMember ? `${nick} ` : '有人'}${tip}` : ''
}

const notices: Record<number, string> = {
  2: '已同意您加入',
  3: '拒绝了您的加入申请',
  4: '已将您移出',
  5: '已解散',
  6: '已创建',
  7: '邀请您加入',
}
export const noticeOf = ({ operationType, groupProfile, userDefinedField }: Payloads['TIMGroupSystemNoticeElem']) =>
  userDefinedField || `${groupProfile?.name ?? '群聊'}${notices[operationType] ?? '有新的通知'}`

const previews: { [T in MessageType]: (payload: Payloads[T]) => string } = {
  TIMTextElem: ({ text }) => text,
  TIMImageElem: () => '[图片]',
  TIMVideoFileElem: () => '[视频]',
  TIMSoundElem: () => '[语音]',
  TIMFileElem: ({ fileName }) => `[文件] ${fileName}`,
  TIMFaceElem: () => '[表情]',
  TIMCustomElem: (payload: CustomPayload) => {
    const card = cardOf(payload)
    return card && 'text' in card ? card.text : card ? `[${card.title}]` : ''
  },
  TIMGroupTipElem: (payload) => tipOf(payload),
  TIMGroupSystemNoticeElem: noticeOf,
}
/** The last message in the list of conversations. */
export const previewOf = ({ type, payload }: Pick<ChatMessage, 'type' | 'payload'>) =>
  (previews[type] as (payload: unknown) => string)?.(payload) ?? '[消息]'

/** "09:08", "昨天 16:42" or "12月3日 16:42". The `short` form has no time after a day. */
export function chatTime(seconds: number, short = false, now = Date.now()) {
  const ms = seconds * 1000
  const clock = formatDate(ms, 'hh:mm')
  const days = daysBetween(ms, now)
  if (days <= 0) return clock
  const year = formatDate(ms, 'yyyy') === formatDate(now, 'yyyy') ? '' : 'yyyy年'
  const day = days === 1 ? '昨天' : formatDate(ms, `${year}M月d日`)
  return short ? day : `${day} ${clock}`
}
