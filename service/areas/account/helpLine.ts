// Customer service on its own web socket, which knows a phone by a visitor id and not by its account.
import type { WebSocket } from 'ws'
import { UserCenter, type ChatFrameVO, type ChatLogVO } from '../../../src/api/userCenter.ts'
import { fromJson } from '../../../src/utils/request/answers.ts'
import { get, newId, seedId } from '../../kit.ts'
import { socket } from '../../sockets.ts'

const customer = { customerId: seedId('customer service'), customerAvatar: '/static/seed/face-c.jpg', userName: '小杨' }
const logs = new Map<string, ChatLogVO[]>()
const logOf = (visitorId = '') => {
  if (!logs.has(visitorId)) logs.set(visitorId, [])
  return logs.get(visitorId)!
}
get(UserCenter.messageLog, ({ input }) => logOf(input.visitorId))

const answers: [RegExp, string][] = [
  [/钱包|充值|付款/, '充值一般一分钟内到账。没有到账的话，请把订单截图发给我。'],
  [/认证|审核/, '资料提交后24小时内审核，结果会在消息中心通知您。'],
  [/你好|您好|在吗/, '您好，我是客服小杨，请问有什么可以帮您？'],
]

socket('/chat', (line: WebSocket) => {
  let visitorId: string | undefined
  const send = (frame: object) => line.readyState === line.OPEN && line.send(JSON.stringify(frame))

  function answer({ message = '', image }: ChatFrameVO) {
    // The client may send any JSON value, and an error in this timer would end the server.
    const words = JSON.stringify(message)
    const text = image ? '图片收到了，我看一下。' : answers.find(([asked]) => asked.test(words))?.[1]
    const said = { id: newId(), ...customer, message: text ?? '好的，已经记下，稍后给您答复。' }
    for (const message of logOf(visitorId)) message.read = true
    logOf(visitorId).push({ ...said, sendType: 1 })
    send(said)
  }
  line.on('message', (data) => {
    const frame = fromJson<ChatFrameVO & { parentId?: string }>(String(data))
    if (!frame) return
    if (frame.parentId !== undefined) {
      visitorId = frame.visitorId
      return send({ getCustomerId: customer.customerId })
    }
    const { image, message, avatar, ...from } = frame
    logOf(visitorId).push({ ...from, userAvatar: avatar, message: image || message, messageType: image ? 1 : 0 })
    setTimeout(answer, 600, frame)
  })
})
