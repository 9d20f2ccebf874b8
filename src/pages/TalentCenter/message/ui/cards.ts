import type { ConversationType, CustomPayload } from '@/platform/messaging'
import { formatDuring } from '@/utils/tool'

/** What a custom message shows. */
export type Card =
  | { kind: 'line' | 'bubble'; text: string }
  | { kind: 'goods'; title: string; description: string; imageUrl: string; price: string; url: string }
  | { kind: 'consultation'; title: string; items: string[]; description: string }
  | { kind: 'evaluation'; title: string; score: number; comment: string }

type Fields = Record<string, unknown>

const parse = (text: string): unknown => {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
const record = (value: unknown) => (value && typeof value === 'object' ? (value as Fields) : undefined)
const text = (value: unknown) => (['string', 'number'].includes(typeof value) ? String(value) : '')

const goods = (fields: Fields, description: string, url = ''): Card => ({
  kind: 'goods',
  title: text(fields.title),
  description,
  imageUrl: text(fields.imageUrl),
  price: text(fields.price) || '0',
  url,
})

/** By the message's `data`: its card, from the JSON in `extension`. */
const kinds: Record<string, (extension: Fields, description: string) => Card> = {
  send_system_info: ({ txt }) => ({ kind: 'line', text: text(txt) }),
  my_order: (fields, description) => goods(fields, description, text(fields.url)),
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

/** Each step of an audio or video call; a switch of its kind says only that. */
function callText({ actionType, groupID, data }: Fields): string | undefined {
  const inner = record(parse(text(data)))
  if (!inner) return
  const cmd = record(inner.data)?.cmd
  const switched = cmd === 'switchToAudio' ? '切换语音通话' : cmd === 'switchToVideo' ? '切换视频通话' : ''
  const length = Number(inner.call_end ?? -1)
  switch (actionType) {
    case 1:
      if (groupID) return '结束群聊'
      return length >= 0 ? `通话时长：${formatDuring(length, 'hh:mm:ss')}` : switched || '发起通话'
    case 2:
      return '取消通话'
    case 3:
      return switched || '已接听'
    case 4:
      return '拒绝通话'
    case 5:
      return switched || '无应答'
  }
  return ''
}

/** Nothing for what cannot be read. */
export function cardOf(
  { data, description, extension }: CustomPayload,
  conversationType?: ConversationType,
): Card | undefined {
  const make = Object.hasOwn(kinds, data) && kinds[data]
  if (make) {
    const fields = record(parse(extension))
    return fields && make(fields, description)
  }
  if (data === 'group_create') return { kind: 'bubble', text: extension }
  const signal = parse(data)
  if (signal === undefined) return
  const call = record(signal)?.businessID === 1 && conversationType !== '@TIM#SYSTEM'
  const shown = call ? callText(signal as Fields) : '[自定义消息]'
  return shown === undefined ? undefined : { kind: 'bubble', text: shown }
}
