import { seedId, type World } from '../kit.ts'
import type { Room } from './room.ts'
import { findRoom, helpers, openRoom, say } from './rooms.ts'

const { robot, staff } = helpers

const robotAnswers: [RegExp, string][] = [
  [/发票/, '提交订单前点“发票”填写抬头；已付款的订单，请在订单详情里联系客服补开。'],
  [/保证金/, '没有中标的，保证金在定标后一个工作日内原路退回。'],
  [/认证|资质/, '在企业中心提交营业执照和资质证书，一般当天审核完。'],
  [/./, '这个问题我还不会。回复“人工”，我请同事来回答。'],
]
const staffAnswers: [RegExp, string][] = [
  [/谢谢|没有了|再见/, '不客气，祝您施工顺利。'],
  [/./, '好的，我查一下，稍后在这里回复您。'],
]
const answerTo = (text: string, answers: [RegExp, string][]) => answers.find(([words]) => words.test(text))?.[1] ?? ''

/** Answers come after a short delay. */
const soon = (act: () => void) => void setTimeout(act, 500)

const sayText = (world: World, room: Room, from: string, text: string) =>
  say(world, room, from, { type: 'TIMTextElem', payload: { text } })
const sayLine = (world: World, room: Room, description: string, extension: object) =>
  say(world, room, robot.userID, {
    type: 'TIMCustomElem',
    payload: { data: 'send_system_info', description, extension: JSON.stringify(extension) },
  })
/** 1: a person joined, 2: a person left. */
const sayTip = (world: World, room: Room, operationType: 1 | 2) =>
  say(world, room, staff.userID, { type: 'TIMGroupTipElem', payload: { operationType } })

/** The user's group chat with customer service. There is one for each `alias`. */
export function openDesk(world: World, user: string, alias = 'platform'): Room {
  const id = seedId(`desk ${user} ${alias}`)
  const found = findRoom(world, user, `GROUP${id}`)
  if (found) return found
  const desk = openRoom(world, 'GROUP', [user, robot.userID], { id, name: '平台客服' })
  sayText(world, desk, robot.userID, '您好，我是小筑。发票、保证金、企业认证的事都可以问我。')
  return desk
}

/** Lets the robot answer, or calls a person. Returns whether a person is answering. */
export function askRobot(world: World, desk: Room, text: string) {
  if (desk.members.has(staff.userID)) return true
  const manual = /人工|客服|投诉/.test(text)
  soon(() => {
    if (!manual) return sayText(world, desk, robot.userID, answerTo(text, robotAnswers))
    desk.members.add(staff.userID)
    sayTip(world, desk, 1)
    sayLine(world, desk, '', { serviceId: staff.userID })
    sayText(world, desk, staff.userID, '您好，请说一下项目名称，我来查。')
  })
  return manual
}

export function answerAsStaff(world: World, desk: Room, { type, payload }: Parameters<typeof say>[3]) {
  if (type !== 'TIMTextElem' || !desk.members.has(staff.userID)) return
  const answer = answerTo((payload as { text: string }).text, staffAnswers)
  soon(() => {
    sayText(world, desk, staff.userID, answer)
    if (answer === staffAnswers[0]![1]) dismissStaff(world, desk)
  })
}

/** Hands the chat back to the robot. */
export function dismissStaff(world: World, desk: Room) {
  if (!desk.members.delete(staff.userID)) return
  sayTip(world, desk, 2)
  sayLine(world, desk, 'endservice', { txt: '接下来由小筑回答您', isServer: false })
}
