/*
 * Builds the work record that orders and needs have in common, the bids on it and the skills of a
 * bidder. Seeded records pick their texts by an index and derive their ids from names, so a bid
 * can be tied to its work and its user without a lookup. Submitted forms go through workFrom
 * instead, which keeps the id and creation time of an old record.
 */
import type { GoodAtVO, OrderBody, OrderFile } from '../../src/api/projectOrders.ts'
import { personOf } from '../accounts.ts'
import { dictKeys, dictTree } from '../areas/common/dictionaries.ts'
import { daysAgo, newId, now, seedId, seedText, table, type World } from '../kit.ts'

/** The fields that orders and needs share. */
export interface Work {
  id: string
  /** The publisher. */
  userId: string
  type: GoodAtVO
  province: string
  city: string
  /** In yuan. */
  budget: number
  /** The deadlines for bidding and for choosing a bid. */
  endTime: string
  bidEndTime: string
  introduce: string
  docUrl: string
  createTime: string
}
export interface Bid {
  id: string
  /** The bidder. */
  userId: string
  introduce: string
  docUrl: string
  createTime: string
}

/**
 * The numeric value is what seedWork matches a category against; the id is what a submitted form
 * refers to.
 */
export const goodAts = dictTree('eng_clazz').map(({ dictKey, dictValue }): GoodAtVO & { value: number } => ({
  id: seedId(`good at ${dictKey}`),
  value: Number(dictKey),
  description: dictValue,
}))

/** Publishers and bidders: both accounts see every state from both sides. */
export const pairs = [
  ['罗建国', '周德明'],
  ['周德明', '罗建国'],
] as const
/**
 * None of them is in a pair, so their bids never share an id with the provider's bid.
 */
export const bystanders = ['杨秀芬', '吴小梅', '龙志强', '黄文涛']

/**
 * The file list is stored as JSON text, not as an array.
 */
const files = (...names: string[]) =>
  JSON.stringify(names.map((name): OrderFile => ({ name, url: `/api/files/documents/${name}` })))

// Columns: type, city, yuan, name, what is to be done.
const lines = table(seedText('demands')).filter(([, , yuan]) => Number(yuan))

/**
 * The id includes the publisher, because both publishers get a work under the same label.
 */
export function seedWork(id: string, publisher: string, i: number): Work {
  const [category = '', city = '', yuan, name, content] = lines[(i * 5) % lines.length]!
  // The keys come as one comma-separated path; its first part is the top level, the one that
  // goodAts lists.
  const [branch] = dictKeys('eng_clazz', category)!.split(',')
  return {
    id: seedId(`${id} ${publisher}`),
    userId: seedId(publisher),
    type: goodAts.find(({ value }) => value === Number(branch))!,
    province: city.slice(0, 2),
    city,
    budget: Number(yuan),
    endTime: daysAgo(-20, '23:59:59'),
    bidEndTime: daysAgo(-27, '23:59:59'),
    introduce: `${name}。${content}`,
    docUrl: i % 3 ? files('bill-of-quantities.xlsx', 'winter-concrete.pdf') : '',
    createTime: daysAgo(2 + i, '08:26:00'),
  }
}

const reasons = [
  '在贵阳做过三个同类项目，图纸和现场都熟，可以按您的时间进场。',
  '团队五人，仪器自带，成果一次交齐；修改不另收费。',
  '同类工作每年二十项以上，可先看案例再决定。',
]
/**
 * One bid per bidder and work, since a second would get the same id. Index 3 wraps to the first
 * reason, and odd indexes have no file.
 */
export const seedBid = (work: Work, bidder: string, i = 0): Bid => ({
  id: seedId(`bid of ${bidder} on ${work.id}`),
  userId: seedId(bidder),
  introduce: reasons[i % reasons.length]!,
  docUrl: i % 2 ? '' : files('labour-contract.docx'),
  createTime: daysAgo(1 + i / 4, '15:20:00'),
})

/** Required fields. */
export const workFields = {
  storeSysConfigId: '需求类型',
  budgetMoney: '项目预算',
  cityCode: '服务地区',
  endTime: '投标截止时间',
  introduce: '需求描述',
}
/** Merges what the form sends into the old record. */
export const workFrom = (sent: OrderBody, userId: string, old?: Work): Work => ({
  id: newId(),
  createTime: now(),
  ...old,
  userId,
  type: goodAts.find(({ id }) => id === sent.storeSysConfigId) ?? old?.type ?? goodAts[0]!,
  province: sent.provinceCode,
  city: sent.cityCode,
  budget: Number(sent.budgetMoney),
  endTime: sent.endTime,
  bidEndTime: daysAgo(-37, '23:59:59'),
  introduce: sent.introduce,
  docUrl: sent.docUrl,
})

/** A bidder's skills, by name. */
export function skillsOf(world: World, userId: string) {
  const at = Number(personOf(world, userId)?.startWorkTime ?? 0)
  // Starts at the year modulo the number of skills and takes a second one three places on: with 10
  // skills, 2012 gives places 2 and 5. The value must read as a whole number, or the lookup fails.
  return [0, 3].map((step) => goodAts[(at + step) % goodAts.length]!.description)
}
