import type { ChatEvents, ChatMessage, Conversation, History } from '../../src/platform/messaging/types.ts'
import { personOf } from '../accounts.ts'
import { listedCompanies } from '../areas/companies/companies.ts'
import { fileOfUser } from '../areas/talents/files.ts'
import { newId, records, Refusal, type World } from '../kit.ts'
import { room, seedRooms, type Room, type StoredMessage } from './room.ts'

/** Customer service, which has no accounts in the app. */
export const helpers = {
  robot: { userID: 'robot', nick: '小筑机器人', avatar: '/static/seed/robot.png' },
  staff: { userID: 'staff-xiaohe', nick: '客服小禾', avatar: '/static/seed/face-c.jpg' },
}

const rooms = records(seedRooms)
type Send = <E extends keyof ChatEvents>(event: E, data: ChatEvents[E]) => void
/** How to reach each signed-in user. */
export const connections = records(() => new Map<string, Send>())

export function profileOf(world: World, userID: string) {
  const person = personOf(world, userID)
  if (person) return { userID, nick: person.name ?? '', avatar: person.avatar ?? '' }
  // Companies and job seekers can receive messages even without an account.
  const { username, img = '' } = fileOfUser(world, userID) ?? {}
  if (username) return { userID, nick: username, avatar: img }
  const company = listedCompanies(world).find(({ userId }) => userId === userID)
  if (company) return { userID, nick: company.contacts ?? company.name, avatar: company.logo ?? '' }
  return Object.values(helpers).find((helper) => helper.userID === userID)
}

const peerIn = ({ members }: Room, user: string) => [...members].find((member) => member !== user)!
const idFor = (room: Room, user: string) =>
  room.type === '@TIM#SYSTEM' ? room.type : room.type + (room.id ?? peerIn(room, user))

export function openRoom(world: World, ...made: Parameters<typeof room>): Room {
  const opened = room(...made)
  rooms(world).push(opened)
  return opened
}

/** Finds a conversation by the id that it has for one of its members. */
export const findRoom = (world: World, user: string, conversationID: string) =>
  rooms(world).find((room) => room.members.has(user) && idFor(room, user) === conversationID)

/** Finds a conversation, or starts one between two people. */
export function roomOf(world: World, user: string, conversationID: string): Room {
  const found = findRoom(world, user, conversationID)
  if (found) return found
  const peer = conversationID.replace(/^C2C/, '')
  if (peer === conversationID || peer === user || !profileOf(world, peer)) throw new Refusal('会话不存在')
  return openRoom(world, 'C2C', [user, peer])
}

const messageFor =
  (world: World, room: Room, user: string) =>
  (message: StoredMessage): ChatMessage =>
    ({
      ...message,
      ...profileOf(world, message.from),
      conversationID: idFor(room, user),
      conversationType: room.type,
      flow: message.from === user ? 'out' : 'in',
      isPeerRead: room.type === 'C2C' && room.messages.indexOf(message) < (room.seen.get(peerIn(room, user)) ?? 0),
    }) as ChatMessage

export function conversation(world: World, room: Room, user: string): Conversation {
  const last = room.messages.at(-1)
  const unseen = room.messages.slice(room.seen.get(user) ?? 0)
  return {
    conversationID: idFor(room, user),
    type: room.type,
    unreadCount: unseen.filter(({ from }) => from !== user).length,
    lastMessage: last && { type: last.type, payload: last.payload, lastTime: last.time },
    userProfile: room.type === 'C2C' ? profileOf(world, peerIn(room, user)) : undefined,
    groupProfile: room.id ? { groupID: room.id, name: room.name, memberCount: room.members.size } : undefined,
  }
}

/** Newest first. */
export const conversations = (world: World, user: string) =>
  rooms(world)
    .filter(({ members, messages }) => members.has(user) && messages.length)
    .sort((a, b) => b.messages.at(-1)!.time - a.messages.at(-1)!.time)
    .map((room) => conversation(world, room, user))

const pageSize = 15

export function history(world: World, room: Room, user: string, next?: string): History {
  const end = next ? room.messages.findIndex(({ ID }) => ID === next) : room.messages.length
  const start = Math.max(0, end - pageSize)
  return {
    messages: room.messages.slice(start, end).map(messageFor(world, room, user)),
    next: start ? room.messages[start]!.ID : undefined,
  }
}

export function markRead(world: World, room: Room, user: string) {
  const fresh = room.messages.slice(room.seen.get(user) ?? 0).filter(({ from }) => from !== user)
  room.seen.set(user, room.messages.length)
  if (!fresh.length) return
  connections(world).get(user)?.('conversations', conversations(world, user))
  if (room.type === 'C2C')
    connections(world).get(peerIn(room, user))?.(
      'read',
      fresh.map(({ ID }) => ID),
    )
}

/** Adds a message and sends it to the other members. One that is sent again, after a lost answer, is ignored. */
export function say(
  world: World,
  room: Room,
  from: string,
  { ID = newId(), type, payload }: Pick<StoredMessage, 'type' | 'payload'> & { ID?: string },
): ChatMessage {
  let kept = room.messages.find((other) => other.ID === ID && other.from === from)
  if (!kept) {
    kept = { ID, time: Math.floor(Date.now() / 1000), type, payload, from }
    room.messages.push(kept)
    for (const user of room.members) {
      if (user !== from) connections(world).get(user)?.('messages', [messageFor(world, room, user)(kept)])
      connections(world).get(user)?.('conversations', conversations(world, user))
    }
  }
  return messageFor(world, room, from)(kept)
}
