import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import { TIMApi } from '../../../src/api/messaging.ts'
import { signedIn } from '../../accounts.ts'
import { answerAsStaff, askRobot, dismissStaff, openDesk } from '../../chat/helpDesk.ts'
import * as chat from '../../chat/rooms.ts'
import { need, post, type World } from '../../kit.ts'
import { socket } from '../../sockets.ts'

/** The user and the world that each signature was issued for. */
const signatures = new Map<string, { world: World; userID: string }>()
const silence = 180_000

post(TIMApi.initTIMData, (call) => {
  const { userId } = signedIn(call)
  const userSig = randomUUID()
  signatures.set(userSig, { world: call.world, userID: userId })
  openDesk(call.world, userId)
  return { sdkappid: 0, userId, userSig, timeoutPeriod: silence }
})

post(TIMApi.setAccountIport, (call) => {
  signedIn(call)
  return { ErrorCode: call.input.userID && chat.profileOf(call.world, call.input.userID) ? 0 : 70107 }
})

post(TIMApi.getGroupId, (call) => {
  const { userId } = signedIn(call)
  return { code: 200, data: { GroupId: openDesk(call.world, userId, call.input.alias).id! } }
})

const groupOf = (call: Parameters<typeof signedIn>[0]) =>
  chat.roomOf(call.world, signedIn(call).userId, `GROUP${need(call.input, { groupId: '群组' }).groupId}`)

post(TIMApi.msgToRobot, (call) => {
  const manualCustomerService = askRobot(call.world, groupOf(call), String(call.input.msg))
  return { code: 200, data: { payload: { directives: [{ payload: { dialog: { manualCustomerService } } }] } } }
})

post(TIMApi.deleteGroupMember, (call) => {
  const group = groupOf(call)
  if (call.input.memberToDelAccount?.includes(chat.helpers.staff.userID)) dismissStaff(call.world, group)
  return null
})

/** The calls that a signed-in connection can make. */
const calls = (world: World, user: string) => {
  const room = (conversationID: string) => chat.roomOf(world, user, conversationID)
  return {
    conversations: () => chat.conversations(world, user),
    conversation: (id: string) => chat.conversation(world, room(id), user),
    markRead: (id: string) => chat.markRead(world, room(id), user),
    history: (id: string, next?: string) => chat.history(world, room(id), user, next),
    send(message: { conversationID: string } & Parameters<typeof chat.say>[3]) {
      const to = room(message.conversationID)
      const said = chat.say(world, to, user, message)
      answerAsStaff(world, to, message)
      return said
    },
  }
}

socket('/api/messaging', (line: WebSocket) => {
  let own: ReturnType<typeof calls> | undefined
  const send = (event: string, data?: unknown) => line.send(JSON.stringify({ event, data }))

  function login(userSig: string) {
    const { world, userID } = signatures.get(userSig) ?? {}
    if (!world || !userID) return send('kickedOut')
    const connections = chat.connections(world)
    connections.get(userID)?.('kickedOut', undefined)
    connections.set(userID, send)
    line.on('close', () => connections.get(userID) === send && connections.delete(userID))
    own = calls(world, userID)
  }

  line.on('message', (text) => {
    let id: number | undefined
    try {
      const [asked, name, ...sent] = JSON.parse(String(text))
      id = asked
      const ask = name === 'login' ? login : own && Object.hasOwn(own, name) && own[name as keyof typeof own]
      const data = (ask as (...sent: unknown[]) => unknown)(...sent)
      line.send(JSON.stringify({ id, data }))
    } catch (error) {
      line.send(JSON.stringify({ id, error: (error as Error).message }))
    }
  })
})
