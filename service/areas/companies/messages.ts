// Messages from visitors to a company, and its owner's replies.
import { CompanyCenter, type CompanyMessageVO } from '../../../src/api/companyCenter.ts'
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
  table,
  type Call,
  type World,
} from '../../kit.ts'
import { companyOf, ownCompanies } from './companies.ts'

interface Message {
  id: string
  companyId: string
  /** The visitor, or in a reply the company's owner. */
  userId: string
  message: string
  createTime: string
  /** Whether the company's owner has read it. */
  read?: boolean
  /** Oldest first. */
  replies: Message[]
}

// Columns: the company's place in the library, who writes, how many days ago, read or not, the message, a reply.
const seeds = `
0 吴小梅 0 0 您好，贵司安置房二期的竣工资料还找人做吗？我做过三个同类项目，资料员证齐全。
0 黄文涛 1 0 请问机电工程二级资质能否合作投标？项目在观山湖区，下月开标。
0 杨秀芬 6 1 结算审核报告已发到贵司邮箱，请查收。 收到，周五前给您回复意见。
0 周德明 15 1 工地还招塔吊司机吗？有证，十五年经验。 目前满员，先留个电话，有需要联系您。
5 龙志强 2 0 想订一批钢檩条，大概十二吨，能送到湄潭吗？
2 罗建国 3 0 古城改造项目想请贵院做方案设计，方便电话沟通吗？`

const messages = records((world) =>
  table(seeds).map(([company, name = '', days, read, message = '', reply], i): Message => {
    const { id: companyId, userId: owner = '' } = companyOf(world, seedId(`company ${company}`))
    const said = { companyId, read: true, replies: [] }
    const answer = { ...said, id: seedId(`reply ${i}`), userId: owner, createTime: daysAgo(Number(days), '17:05:00') }
    return {
      ...said,
      id: seedId(`message ${i}`),
      userId: seedId(name),
      message,
      createTime: daysAgo(Number(days), '09:12:00'),
      read: read === '1',
      replies: reply ? [{ ...answer, message: reply }] : [],
    }
  }),
)

function shown(world: World, { id, companyId, userId, message, createTime, replies }: Message): CompanyMessageVO {
  const company = companyOf(world, companyId)
  const from = company.userId === userId ? company : personOf(world, userId)
  return {
    id,
    companyId,
    fromName: from?.name ?? '已注销用户',
    fromAvatar: from && ('avatar' in from ? from.avatar : company.logo),
    message,
    createTime,
    children: replies.map((reply) => shown(world, reply)),
  }
}

const lastOf = ({ message, replies }: Message) => replies.at(-1)?.message ?? message

/** The messages to the caller's companies, once their claim is approved. */
function received(call: Call) {
  const claimed = ownCompanies(call).filter(({ auditStatus }) => auditStatus === 2)
  return messages(call.world).filter(({ companyId }) => claimed.some(({ id }) => id === companyId))
}

get(CompanyCenter.listCompany, (call) =>
  received(call).map((message) => {
    const messageNum = [message, ...message.replies].filter(({ read }) => !read).length
    const { logo, name } = companyOf(call.world, message.companyId)
    return { id: message.id, logo, name, messageNum, lastMessage: lastOf(message) }
  }),
)

get(CompanyCenter.personToCompanyPage, (call) => {
  const found = received(call).filter(({ companyId }) => companyId === call.input.companyId)
  return page(found, call.input, (message) => {
    const { id: messageId, fromAvatar: avatar, fromName: userName, createTime } = shown(call.world, message)
    return { messageId, avatar, userName, createTime, lastMessage: lastOf(message) }
  })
})

/** A message that the caller wrote or received. */
function ownMessage(call: Call, id: unknown) {
  const message = one(messages(call.world), id, '留言不存在')
  const toOwn = received(call).includes(message)
  if (!toOwn && message.userId !== signedIn(call).userId) throw new Refusal('留言不存在')
  return { message, toOwn }
}

get(CompanyCenter.personToCompanyInfo, (call) => {
  const { message, toOwn } = ownMessage(call, call.input.messageId)
  if (toOwn) for (const said of [message, ...message.replies]) said.read = true
  return shown(call.world, message)
})

function write(call: Call, companyId: string, text: string): Message {
  if (!text.trim() || [...text].length > 500) throw new Refusal('留言内容应为1至500字')
  return { id: newId(), companyId, userId: signedIn(call).userId, message: text, createTime: now(), replies: [] }
}

post(CompanyCenter.guestbookSubmit, (call) => {
  const { companyId, parentId, message } = need(call.input, { message: '留言内容' })
  if (parentId) {
    const { message: parent, toOwn } = ownMessage(call, parentId)
    parent.replies.push({ ...write(call, parent.companyId, message), read: toOwn })
  } else messages(call.world).unshift(write(call, companyOf(call.world, companyId).id, message))
})

/** A need is delivered to the company as a message. */
post(CompanyCenter.companyDemandSubmit, (call) => {
  const fields = { serviceTypeKey: '中心分类', contacts: '联系人', phone: '联系电话', content: '需求内容' }
  const { companyId, serviceTypeValue, contacts, phone, content } = need(call.input, fields)
  const text = `【${serviceTypeValue}】${content}（${contacts} ${phone}）`
  messages(call.world).unshift(write(call, companyOf(call.world, companyId).id, text))
})
