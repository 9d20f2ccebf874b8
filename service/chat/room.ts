import { readFileSync } from 'node:fs'
import type { ChatMessage, ConversationType } from '../../src/platform/messaging/types.ts'
import { readTime } from '../../src/utils/chinaTime.ts'
import { daysAgo, newId, seedId } from '../kit.ts'

/** A message as it is kept; the rest depends on who looks at it. */
export type Kept = Pick<ChatMessage, 'ID' | 'type' | 'payload' | 'from' | 'time'>

export interface Room {
  type: ConversationType
  /** A group has an id and a name of its own. */
  id?: string
  name?: string
  members: Set<string>
  messages: Kept[]
  /** How many of the messages a member has seen. */
  seen: Map<string, number>
}

export const room = (type: ConversationType, members: string[], group: Pick<Room, 'id' | 'name'> = {}): Room => ({
  type,
  ...group,
  members: new Set(members),
  messages: [],
  seen: new Map(),
})

const contents: Record<string, (words: string) => Pick<Kept, 'type' | 'payload'>> = {
  图: (name) => ({ type: 'TIMImageElem', payload: { imageInfoArray: [{ url: `/static/seed/${name}.jpg` }] } }),
  通知: (userDefinedField) => ({
    type: 'TIMGroupSystemNoticeElem',
    payload: { operationType: 255, userDefinedField },
  }),
  字: (text) => ({ type: 'TIMTextElem', payload: { text } }),
}

/**
 * First who is there: two people, or one whom the service tells something. Then a line for each message, ">" from the
 * first of them, and lines with the time from which on they wrote: days ago, hour.
 */
function seedRoom(chat: string): Room {
  const [names = '', ...lines] = chat.split('\n')
  const members = names.split(' ').map((name) => seedId(name))
  const seeded = room(members.length > 1 ? 'C2C' : '@TIM#SYSTEM', members)
  let time = 0
  for (const line of lines) {
    const [, mark = '', kind = '字', words = ''] = /^(\S+) (?:(图|通知) )?(.+)/.exec(line)!
    if (/\d/.test(mark)) {
      time = readTime(daysAgo(Number(mark), `${words}:00`)) / 1000
      continue
    }
    const from = members['><'.indexOf(mark)] ?? ''
    seeded.messages.push({ ID: newId(), from, time, ...contents[kind]!(words) })
    // Who writes has read what was there.
    seeded.seen.set(from, seeded.messages.length)
    time += 50
  }
  return seeded
}

const chats = readFileSync(new URL('chats.txt', import.meta.url), 'utf8')
  .trim()
  .split('\n\n')
export const seedRooms = () => chats.map(seedRoom)
