/*
 * Runs needs from publishing through bids, agreements and checks to scores. Once work is under
 * way, handlers find the need by the id of whatever the call is about, with helpers such as
 * `byBid` that also refuse callers without the right role; `steps` then makes the larger changes.
 * The publisher chooses, drafts agreements, decides checks and scores, while the winner signs and
 * asks for checks. Deposits are held apart, in `bonds`, until their payment is reported.
 */
import { path } from '../../../src/api/path.ts'
import { ProjectCenter } from '../../../src/api/projectCenter.ts'
import type { NeedsApplyStatus, NeedsBidVO, NeedsLogVO, NeedsVO } from '../../../src/api/projectNeeds.ts'
import type { OrderBody } from '../../../src/api/projectOrders.ts'
import { caller, own, personOf, signedIn } from '../../accounts.ts'
import {
  get,
  need as needed,
  newId,
  now,
  one,
  page,
  post,
  records,
  Refusal,
  staffReview,
  where,
  type Call,
  type World,
} from '../../kit.ts'
import { newNeed, seedNeeds, stageOf, steps, type Need } from '../../seeds/needs.ts'
import { skillsOf, workFields, workFrom, type Bid } from '../../seeds/orderedWork.ts'
import { hearLater, toPay } from '../../wallet.ts'
import { regionNames } from '../common/regions.ts'
import { notifyBidders } from './chosen.ts'
import { bidOnOrder, bidsOnOrder } from './orders.ts'

const needs = records(seedNeeds)
const reviewed: Record<NeedsApplyStatus, string> = { 0: '审核中', 1: '审核通过', 2: '审核未通过' }

/**
 * New bids are stored without `parentId`, so it is added here. Name and picture are read at
 * display time and follow the user's profile; for an unknown user they stay undefined.
 */
const shownBid = (world: World, parentId: string, bid: Bid): NeedsBidVO => ({
  ...bid,
  parentId,
  realName: personOf(world, bid.userId)?.name,
  avatar: personOf(world, bid.userId)?.avatar,
  goodAtIndustry: skillsOf(world, bid.userId).join(','),
})

/**
 * `orderNo` repeats the id. `bid` is empty until a provider is chosen, and just this one carries
 * the amount paid.
 */
const shown = (world: World, need: Need): NeedsVO => ({
  id: need.id,
  userId: need.userId,
  orderNo: need.id,
  title: `${regionNames(`${need.province},${need.city}`, '·')}|${need.type.description}`,
  budgetMoney: need.budget,
  trusteeshipMoney: need.held,
  endTime: need.endTime,
  bidEndTime: need.bidEndTime,
  introduce: need.introduce,
  docUrl: need.docUrl,
  createTime: need.createTime,
  applyStatus: need.applyStatus,
  applyStatusName: reviewed[need.applyStatus],
  needsStatus: need.needsStatus,
  bids: need.bids.map((bid) => shownBid(world, need.id, bid)),
  bid: need.chosen && { ...shownBid(world, need.id, need.chosen), payMoney: need.paid },
})

function needOf(call: Call, id: unknown) {
  const need = one(needs(call.world), id, '没有找到这个需求')
  // Until review has passed, the need can be seen by its publisher alone; others get the same
  // message as for a wrong id.
  if (need.applyStatus !== 1 && need.userId !== caller(call)?.userId) throw new Refusal('没有找到这个需求')
  return need
}
get(ProjectCenter.needsDetail, (call) => shown(call.world, needOf(call, call.input.id)))
get(ProjectCenter.myPublishList1, (call) =>
  page(own(call, needs(call.world)), call.input, (need) => shown(call.world, need)),
)

post(ProjectCenter.createOrder1, (call) => {
  const { userId } = signedIn(call)
  const sent = needed(call.input, workFields)
  const need = newNeed(workFrom(sent as OrderBody, userId))
  needs(call.world).unshift(need)
  // The need is already stored and the callback changes that object, so a passed review opens it
  // for bids.
  staffReview(call.world, need.introduce, (reason) => (need.applyStatus = reason ? 2 : 1))
})

post(ProjectCenter.projectBid, (call) => {
  const { userId } = signedIn(call)
  const { parentId, introduce, docUrl } = needed(call.input, { parentId: '需求', introduce: '投标理由' })
  // The same address takes bids on orders. They have to leave here, since `needOf` would refuse an
  // id that belongs to no need.
  if (bidOnOrder(call, call.input)) return
  const need = needOf(call, parentId)
  if (need.userId === userId) throw new Refusal('不能投自己发布的需求')
  if (need.applyStatus !== 1 || need.needsStatus > 1) throw new Refusal('这个需求已停止投标')
  if (need.bids.some((bid) => bid.userId === userId)) throw new Refusal('您已投过这个需求')
  need.bids.unshift({ id: newId(), userId, introduce, docUrl, createTime: now() })
})
get(ProjectCenter.projectBidList, (call) => {
  const { parentId, userId } = call.input
  const need = needs(call.world).find(({ id }) => id === parentId)
  // An id that matches no need is taken for an order's.
  const bids = need ? where(need.bids, { userId }) : bidsOnOrder(call)
  return page(bids, call.input, (bid) => shownBid(call.world, parentId, bid))
})

type Part = (need: Need, who: string) => boolean
const isPublisher: Part = ({ userId }, who) => userId === who
const isWinner: Part = ({ chosen }, who) => chosen?.userId === who
const isParty: Part = (need, who) => isPublisher(need, who) || isWinner(need, who)

/** Finds the need that `has` what the call refers to, and refuses callers without that role in it. */
function needFor(call: Call, part: Part, has: (need: Need) => unknown) {
  const { userId } = signedIn(call)
  const need = needs(call.world).find(has)
  // A wrong id and a wrong role get the same answer.
  if (!need || !part(need, userId)) throw new Refusal('没有权限操作这个需求')
  return need
}
const withId = (rows: { id?: string }[], id: unknown) => rows.find((row) => row.id === id)

/**
 * The helpers from here on differ in what the call's id refers to: the need itself, a bid, an
 * agreement or a check. `withId` returns the row, which is enough for `has` to count as found.
 */
const byParent = (call: Call, part: Part) => needFor(call, part, ({ id }) => id === call.input.parentId)
const byBid = (call: Call, part: Part) => needFor(call, part, ({ bids }) => withId(bids, call.input.id))
const byAgreement = (call: Call, part: Part) =>
  needFor(call, part, ({ agreements }) => withId(agreements, call.input.id))
const byCheck = (call: Call, part: Part) => needFor(call, part, ({ checks }) => withId(checks, call.input.id))
const byNeed = (call: Call, part: Part) => needFor(call, part, ({ id }) => id === call.input.needsId)

post(ProjectCenter.projectBidUpdate, (call) => {
  const need = byBid(call, isPublisher)
  // Chosen before anyone is told: if the step throws, no bidder hears of a result.
  const { userId } = steps.choose(need, call.input.id)
  notifyBidders(call.world, need.type.description, need.bids, userId)
})

get(ProjectCenter.projectLogList, (call) => page(byParent(call, isParty).log, call.input))
post(ProjectCenter.projectLogAdd, (call) => {
  // The time comes after the sent fields, so a time in the input can't replace it.
  byParent(call, isParty).log.unshift({ ...(call.input as NeedsLogVO), createTime: now() })
})

const texts = { introduce: '服务项目', startTime: '开始日期', endTime: '结束日期' }
post(ProjectCenter.projectAgreement, (call) =>
  steps.agree(byParent(call, isPublisher), needed(call.input, texts) as Parameters<typeof steps.agree>[1]),
)
get(ProjectCenter.projectAgreementDetails, (call) => one(byAgreement(call, isParty).agreements, call.input.id))
post(ProjectCenter.projectAgreementStatus, (call) => {
  steps.sign(byAgreement(call, isWinner), call.input.id, call.input.agreementStatus)
})
get(ProjectCenter.projectAgreementList, (call) => {
  const { agreementStatus } = call.input
  // `toReversed` copies, so the last stored agreement comes first here without changing the stored
  // order.
  return page(where(byParent(call, isParty).agreements, { agreementStatus }).toReversed(), call.input)
})

// The winner asks, and the need is found by the stage that is to be checked; the publisher answers
// in `projectCheckStatus`.
post(ProjectCenter.projectCheck, (call) =>
  steps.ask(
    needFor(call, isWinner, (need) => stageOf(need, call.input.stageId)),
    needed(call.input, { docUrl: '验收文件', docUrlRole: '验收文件' }) as Parameters<typeof steps.ask>[1],
  ),
)
get(ProjectCenter.projectCheckLDetails, (call) => one(byCheck(call, isParty).checks, call.input.id))
post(ProjectCenter.projectCheckStatus, (call) => {
  const { id, checkStatus, noCheckRemarks } = call.input
  steps.decide(byCheck(call, isPublisher), id, checkStatus, noCheckRemarks)
})

post(ProjectCenter.projectScore, (call) => {
  // Picks four fields, so that nothing else in the input reaches the step.
  const { score, buserId, needsId, anonymoused } = call.input
  steps.score(byNeed(call, isPublisher), { score, buserId, needsId, anonymoused })
})
get(ProjectCenter.projectScoreList, (call) => page(byNeed(call, isParty).scores, call.input))

/** Deposits in yuan, by order number. The phone's payment app reports to the address. */
const bonds = records(() => new Map<string, string>())
post(ProjectCenter.projectBond, (call) => {
  signedIn(call)
  const { bondMoney } = call.input
  // The negated form refuses text as well: 'abc' becomes NaN, and NaN > 0 is false.
  if (!(Number(bondMoney) > 0)) throw new Refusal('请输入缴纳金额')
  const orderNo = newId()
  bonds(call.world).set(orderNo, bondMoney)
  return { orderNo }
})
post(path<string>('/api/api-project-new/bond/pay'), ({ world, input }) => {
  // The number is known until the payment is reported, so paying again after that is refused.
  if (!bonds(world).has(input.orderNo)) throw new Refusal('订单不存在或已支付')
  return toPay(`/api/bond-pay-notify?orderNo=${input.orderNo}`)
})
// Removing the number is what marks the deposit as paid. A repeated report finds nothing to delete
// and changes nothing.
post(path<null>('/api/bond-pay-notify'), ({ world, input }) => hearLater(() => bonds(world).delete(input.orderNo)))
