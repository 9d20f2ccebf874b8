// Rooms in which a user and a consultant write to each other.
import { CompanyCenter } from '../../../src/api/companyCenter.ts'
import type { RoomMessageVO } from '../../../src/api/types.ts'
import { personOf, signedIn } from '../../accounts.ts'
import { daysAgo, get, need, newId, now, one, page, post, records, Refusal, seedId, type Call } from '../../kit.ts'

interface Message extends Omit<RoomMessageVO, 'oneself' | 'avatar' | 'realName'> {
  /** The sender; the service's notices have none. */
  userId?: string
}
export interface Room {
  id: string
  /** Who may read and write in it. */
  members: string[]
  /** Oldest first. */
  messages: Message[]
}

const [client, consultant] = [seedId('罗建国'), seedId('黄文涛')]
const said = [
  [undefined, '顾问已加入，咨询开始'],
  [client, '您好，我想转让一家二级总包公司，需要先办哪些手续？'],
  [consultant, '先做债务和在建项目的清查，再谈价格。公司现在有在建项目吗？'],
  [client, '没有在建，去年竣工的一个项目还有质保金没退。'],
  [consultant, '质保金可以在协议里约定归属，不影响转让。'],
  [consultant, '请准备营业执照、资质证书、安许证和近两年报表，我先看一遍。'],
  [client, '好的，明天整理好发给您。'],
]
export const rooms = records((): Room[] => [
  {
    id: seedId('consulting room'),
    members: [client, consultant],
    messages: said.map(([userId, content = ''], i) => ({
      id: seedId(`consulting ${i}`),
      userId,
      contentType: userId ? 1 : 5,
      content,
      createTime: daysAgo(1, `10:${20 + i}:00`),
    })),
  },
])

function ownRoom(call: Call) {
  const { userId } = signedIn(call)
  const room = one(rooms(call.world), call.input.roomId, '咨询不存在')
  if (!room.members.includes(userId)) throw new Refusal('咨询不存在')
  return room
}

function told(call: Call, message: Message): RoomMessageVO {
  const { avatar, name: realName } = personOf(call.world, message.userId ?? '') ?? {}
  return { ...message, avatar, realName, oneself: message.userId === signedIn(call).userId }
}

get(CompanyCenter.consulting_list, (call) =>
  page(ownRoom(call).messages.toReversed(), call.input, (message) => told(call, message)),
)

post(CompanyCenter.consulting_save, (call) => {
  const room = ownRoom(call)
  const { content, contentType } = need(call.input, { content: '内容' })
  const message: Message = {
    id: newId(),
    userId: signedIn(call).userId,
    contentType: contentType === 2 ? 2 : 1,
    content,
    createTime: now(),
  }
  room.messages.push(message)
  return told(call, message)
})
