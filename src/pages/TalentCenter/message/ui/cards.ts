import type { ConversationType, CustomPayload } from '@/platform/messaging'
import { fromJson, recordOf } from '@/utils/request'
import { formatDuring } from '@/utils/tool'
import { cardPage } from './cardPages'

export type Card =
  | { kind: 'line' | 'bubble'; text: string }
  | { kind: 'goods'; title: string; description: string; imageUrl: string; price: string; url: PagePath | '' }
  | { kind: 'consultation'; title: string; items: string[]; description: string }
  | { kind: 'evaluation'; title: string; score: number; comment: string }

type Fields = Record<string, unknown>

const record = (value: unknown) => recordOf(value) as Fields | undefined
const text = (value: unknown) => (['string', 'number'].includes(typeof value) ? String(value) : '')

const goods = (fields: Fields, description: string, url: PagePath | '' = ''): Card => ({
  kind: 'goods',
  title: text(fields.title),
  description,
  imageUrl: text(fields.imageUrl),
  price: text(fields.price) || '0',
  url,
})

/** Creates a card from the JSON in `extension`. The keys are values of the message's `data`. */
const kinds: Record<string, (extension: Fields, description: string, conversationType?: ConversationType) => Card> = {
  // Only customer service has groups. Between two people, a line without a sender would pass for the platform's word.
  send_system_info: ({ txt }, _, type) => ({ kind: type === 'GROUP' ? 'line' : 'bubble', text: text(txt) }),
  my_order: (fields, description) => goods(fields, description, cardPage(text(fields.url))),
  order: (fields, description) => goods(fields, description),
  consultion: ({ title, item, description }) => ({
    kind: 'consultation',
    title: text(title),
    items: Array.isArray(item) ? item.map((entry) => text(record(entry)?.key)) : [],
    description: text(description),
  }),
  evaluation: ({ score, comment }, title) => ({
    kind: 'evaluation',
    title,
    score: Math.min(5, Math.max(0, Math.round(Number(score)) || 0)),
    comment: text(comment),
  }),
}

const callSteps = ['', '发起通话', '取消通话', '已接听', '拒绝通话', '无应答']
const callSwitches = new Map<unknown, string>([
  ['switchToAudio', '切换语音通话'],
  ['switchToVideo', '切换视频通话'],
])

/** One step of an audio or video call. */
function callText({ actionType, groupID, data }: Fields): string | undefined {
  const inner = record(fromJson(text(data)))
  if (!inner) return
  const step = Number(actionType)
  if (step === 1 && groupID) return '结束群聊'
  const length = Number(inner.call_end ?? NaN)
  if (step === 1 && length >= 0) return `通话时长：${formatDuring(length, 'hh:mm:ss')}`
  const switched = [1, 3, 5].includes(step) && callSwitches.get(record(inner.data)?.cmd)
  return switched || (callSteps[step] ?? '')
}

/** Undefined for unreadable messages. */
export function cardOf(
  { data, description, extension }: CustomPayload,
  conversationType?: ConversationType,
): Card | undefined {
  const make = Object.hasOwn(kinds, data) && kinds[data]
  if (make) {
    const fields = record(fromJson(extension))
    return fields && make(fields, description, conversationType)
  }
  if (data === 'group_create') return { kind: 'bubble', text: extension }
  const signal = fromJson(data)
  if (signal === undefined) return
  const isCall = record(signal)?.businessID === 1 && conversationType !== '@TIM#SYSTEM'
  const shown = isCall ? callText(signal as Fields) : '[自定义消息]'
  return shown === undefined ? undefined : { kind: 'bubble', text: shown }
}
