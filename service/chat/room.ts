import { readFileSync } from 'node:fs'
import type { ChatMessage, ConversationType } from '../../src/platform/messaging/types.ts'
import { parseTime } from '../../src/utils/chinaTime.ts'
import { daysAgo, newId, seedId } from '../kit.ts'

/** A message as stored; its other fields depend on the reader. */
export type StoredMessage = Pick<ChatMessage, 'ID' | 'type' | 'payload' | 'from' | 'time'>

export interface Room {
  type: ConversationType
  /** Only groups have an id and a name. */
  id?: string
  name?: string
  members: Set<string>
  messages: StoredMessage[]
  /** The number of messages that each member has read. */
  seen: Map<string, number>
}

export const room = (type: ConversationType, members: string[], group: Pick<Room, 'id' | 'name'> = {}): Room => ({
  type,
  ...group,
  members: new Set(members),
  messages: [],
  seen: new Map(),
})

const contents: Record<string, (words: string) => Pick<StoredMessage, 'type' | 'payload'>> = {
  图: (name) => ({ type: 'TIMImageElem', payload: { imageInfoArray: [{ url: `/static/seed/${name}.jpg` }] } }),
  通知: (userDefinedField) => ({
    type: 'TIMGroupSystemNoticeElem',
    payload: { operationType: 255, userDefinedField },
  }),
  字: (text) => ({ type: 'TIMTextElem', payload: { text } }),
}

/**
 * The first line names the members: two people, or one person who gets notices from the service. Then each line is a
 * message (">" from the first member, "<" from the second) or sets the time of those that follow: days ago, hour.
 */
function seedRoom(chat: string): Room {
  const [names = '', ...lines] = chat.split('\n')
  const members = names.split(' ').map((name) => seedId(name))
  const seeded = room(members.length > 1 ? 'C2C' : '@TIM#SYSTEM', members)
  let time = 0
  for (const line of lines) {
    const [, mark = '', kind = '字', words = ''] = /^(\S+) (?:(图|通知) )?(.+)/.exec(line)!
    if (/\d/.test(mark)) {
      time = parseTime(daysAgo(Number(mark), `${words}:00`)) / 1000
      continue
    }
    const from = members['><'.indexOf(mark)] ?? ''
    seeded.messages.push({ ID: newId(), from, time, ...contents[kind]!(words) })
    // Whoever writes has read the messages before.
    seeded.seen.set(from, seeded.messages.length)
    time += 50
  }
  return seeded
}

const chats = readFileSync(new URL('chats.txt', import.meta.url), 'utf8')
  .trim()
  .split('\n\n')
export const seedRooms = () => chats.map(seedRoom)
