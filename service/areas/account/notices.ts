// Notices to users, and messages that users leave for the service.
import { $api, type GuestbookVO, type MessageVO } from '../../../src/api/global.ts'
import { own } from '../../accounts.ts'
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
  seeded,
  seedId,
  table,
  type World,
} from '../../kit.ts'

// Columns: days ago, read, where it comes from, what it says.
const lines = table(`
0 - 项目交易 您发布的"山地边坡测量放线"收到3个新投标
1 - 人才中心 禾桢建筑设计咨询有限公司邀请您面试，请在有效期内回复
2 1 考试培训 二级建造师成绩查询已开放
4 - 钱包 充值50.00元已到账
6 1 企业中心 企业认证已通过审核
9 1 建筑商城 您购买的安全帽已发货
14 1 系统 平台服务协议有更新
20 1 考试培训 直播课"桥梁支座更换"将在今晚八点开始
27 1 人才中心 您的简历被3家企业查看
33 1 法务服务 黄文涛律师回复了您的咨询
41 1 项目交易 项目已完成，请为服务商评价`)
const notices = records(() =>
  seeded(
    'notice',
    lines.map(([days, readed, systemModuleKey, content]): Omit<MessageVO, 'id'> & { userId: string } => ({
      userId: seedId('罗建国'),
      created: daysAgo(Number(days), '14:05:00'),
      readed: !!readed,
      systemModuleKey,
      content,
    })),
  ),
)
/** Sends a user a notice. */
export const notify = (world: World, userId: string, systemModuleKey: string, content: string) =>
  void notices(world).unshift({ id: newId(), userId, created: now(), readed: false, systemModuleKey, content })

get($api.messageList, (call) => page(own(call, notices(call.world)), call.input))
get($api.messageReaded, (call) => {
  one(own(call, notices(call.world)), call.input.id).readed = true
})

const guestbook = records((): GuestbookVO[] => [])
post($api.guestbook, ({ world, input }) => {
  const { contacts, mobile, ...rest } = need(input, { contacts: '姓名', mobile: '电话' })
  guestbook(world).push({ contacts, mobile, ...rest })
})
