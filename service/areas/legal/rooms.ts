// Chat rooms with a lawyer or a consultant.
import { Consulting, type ConsultRoomVO, type RoomStatus } from '../../../src/api/consulting.ts'
import { LegalCenter } from '../../../src/api/legalCenter.ts'
import type { RoomMessageVO } from '../../../src/api/types.ts'
import { personOf, signedIn } from '../../accounts.ts'
import {
  daysAgo,
  get,
  need,
  newId,
  now,
  one,
  page,
  post,
  records,
  Refusal,
  seedId,
  type Call,
  type World,
} from '../../kit.ts'
import { lawyerOf } from './lawyers.ts'

/**
 * Stored without `oneself`, `avatar` and `realName`, since the first depends on who is reading and
 * the others on the sender's profile; `shownMessage` adds all three on the way out.
 */
interface Message extends Omit<RoomMessageVO, 'oneself' | 'avatar' | 'realName'> {
  /** The sender; the service's notices have none. */
  userId?: string
}
/**
 * `client` and `lawyer` are user ids. While the status is 1 both may write and `newRoom` reuses
 * the room; 2 stops both sides, and 3 stops the lawyer while the client may go on.
 */
interface Room {
  id: string
  status: RoomStatus
  client: string
  lawyer: string
  /** Oldest first. */
  messages: Message[]
  /** How many messages each side has read. */
  read: Map<string, number>
}

const [client, lawyer] = [seedId('罗建国'), seedId('黄文涛')]
const opened = '顾问已加入，咨询开始'
/** The messages, by client and consultant in turn. */
const talks: { name: string; status: RoomStatus; client: string; lawyer: string; said: string[] }[] = [
  {
    name: 'consulting room',
    status: 1,
    client,
    lawyer,
    said: [
      '您好，我想转让一家二级总包公司，需要先办哪些手续？',
      '先做债务和在建项目的清查，再谈价格。公司现在有在建项目吗？',
      '没有在建，去年竣工的一个项目还有质保金没退。',
      '质保金可以在协议里约定归属，不影响转让。请准备营业执照、资质证书、安许证和近两年报表，我先看一遍。',
      '好的，明天整理好发给您。',
      '收到后两个工作日内给您意见。',
    ],
  },
  {
    name: 'ended room',
    status: 2,
    client,
    lawyer: seedId('石敏'),
    said: ['工人受伤住院，公司先垫付可以吗？', '可以，票据留好，认定工伤后由基金支付。', '清楚了，谢谢。'],
  },
  {
    name: 'passed room',
    status: 3,
    client,
    lawyer: seedId('陆明哲'),
    said: ['对方破产了，工程款还能要回来吗？', '先申报债权。这类案件由我的同事继续跟进。'],
  },
]
/**
 * Talk i lies 1 + 9i days back, so the three rooms date from 1, 10 and 19 days ago. The minute is
 * 20 + n, which stays valid up to n = 39.
 */
const rooms = records(() =>
  talks.map(({ name, said, ...room }, i): Room => {
    // The notice takes n = 0, so it has no sender and type 5. From there odd n picks the client
    // and even n the lawyer, which is why `said` has to begin with the client.
    const words = [opened, ...said].map((content, n) => ({
      id: seedId(`${name} ${n}`),
      userId: n ? [room.lawyer, room.client][n % 2] : undefined,
      contentType: n ? (1 as const) : (5 as const),
      content,
      createTime: daysAgo(1 + i * 9, `10:${20 + n}:00`),
    }))
    // The client has read all but the last message: in the first room 6 of 7, so one is unread.
    // The lawyer has no entry and therefore counts as having read nothing.
    return { ...room, id: seedId(name), messages: words, read: new Map([[room.client, words.length - 1]]) }
  }),
)

/** A member's name and picture. */
function face(world: World, userId = '') {
  // The lawyer's entry wins field by field, so one without a picture still gets that of the
  // account. A notice arrives here with the empty default id.
  const lawyer = lawyerOf(userId)
  const person = personOf(world, userId)
  return { avatar: lawyer?.avatar ?? person?.avatar, name: lawyer?.username ?? person?.name }
}

/**
 * The title and picture are those of the other side, so the same room looks different to its two
 * members. The professional details and `userId` come from the lawyer in both views.
 */
function shown(call: Call, room: Room): ConsultRoomVO {
  const { userId } = signedIn(call)
  const lawyered = room.lawyer === userId
  const last = room.messages.at(-1)
  const { avatar, name = '' } = face(call.world, lawyered ? room.client : room.lawyer)
  const { presentPost, licenseRegionNames, beGoodAt, mobile } = lawyerOf(room.lawyer) ?? {}
  return {
    id: room.id,
    title: name,
    avatar,
    roomStatus: room.status,
    lawyered,
    noReadNum: room.messages.length - (room.read.get(userId) ?? 0),
    contentType: last?.contentType,
    lastMag: last?.content,
    createTime: last?.createTime,
    presentPost,
    licenseRegionNames,
    beGoodAt,
    mobile,
    userId: room.lawyer,
  }
}

/**
 * The array is new but the rooms in it are the stored ones, so changes to `messages` and `read`
 * last. A new room has to be added to `rooms(call.world)` itself.
 */
const ownRooms = (call: Call) => {
  const { userId } = signedIn(call)
  return rooms(call.world).filter((room) => room.client === userId || room.lawyer === userId)
}

get(Consulting.rooms, (call) => {
  // A missing or empty status becomes NaN or 0, and both let rooms of every status through.
  const status = Number(call.input.roomStatus)
  return page(
    ownRooms(call).filter((room) => !status || room.status === status),
    call.input,
    (room) => shown(call, room),
  )
})
/** Returns the open room if the client already has one with this lawyer. */
post(Consulting.newRoom, (call) => {
  const { userId } = signedIn(call)
  const lawyerId = call.input.lawyerId || lawyer
  if (lawyerId === userId) throw new Refusal('不能咨询自己')
  // The caller is not `lawyerId` at this point, so a match has the caller as its client even
  // though `ownRooms` also returns rooms where they are the lawyer. Rooms with status 2 or 3 don't
  // count, and a new one is opened beside them.
  const open = ownRooms(call).find((room) => room.lawyer === lawyerId && room.status === 1)
  if (open) return shown(call, open)
  const notice: Message = { id: newId(), contentType: 5, content: opened, createTime: now() }
  const room: Room = {
    id: newId(),
    status: 1,
    client: userId,
    lawyer: lawyerId,
    messages: [notice],
    read: new Map(),
  }
  rooms(call.world).unshift(room)
  return shown(call, room)
})

function shownMessage(call: Call, message: Message): RoomMessageVO {
  const { avatar, name: realName } = face(call.world, message.userId)
  return { ...message, avatar, realName, oneself: message.userId === signedIn(call).userId }
}

get(Consulting.messages, (call) => {
  const room = one(ownRooms(call), call.input.roomId, '咨询不存在')
  // Reading any page marks the whole room as read, not just the messages on that page.
  room.read.set(signedIn(call).userId, room.messages.length)
  // Reverses a copy: the stored order must stay oldest first, because `shown` takes the last
  // element as the latest message.
  return page(room.messages.toReversed(), call.input, (message) => shownMessage(call, message))
})
post(Consulting.send, (call) => {
  const room = one(ownRooms(call), call.input.roomId, '咨询不存在')
  const { userId } = signedIn(call)
  if (room.status === 2 || (room.status === 3 && room.lawyer === userId)) throw new Refusal('咨询已结束')
  const { content, contentType } = need(call.input, { content: '内容' })
  const message: Message = {
    id: newId(),
    userId,
    contentType: contentType === 2 ? 2 : 1,
    content,
    createTime: now(),
  }
  room.messages.push(message)
  // Without this the sender's own message would count as unread for them. It also marks earlier
  // messages from the other side as read.
  room.read.set(userId, room.messages.length)
  return shownMessage(call, message)
})

get(LegalCenter.mine_info, (call) => {
  const { userId, avatar, name } = signedIn(call)
  const lawyer = lawyerOf(userId)
  return { userId, avatar, username: name, lawyered: !!lawyer, presentPost: lawyer?.presentPost }
})
