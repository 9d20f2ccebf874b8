/*
 * Takes ordered work from staff review through bidding to the choice of one bid. Bids are stored
 * inside their order, so both sides read and change the same records. The publisher's requests
 * look the order up among the caller's own, while a bidder's go through `findBid`, which accepts
 * the number of the order or of the bid. An order waits in state 1, is open in 2 and decided in 4;
 * a bid waits in 1, is approved in 2, and ends as chosen in 3 or passed over in 4. Both have -1
 * for a rejection, after which they can be sent again.
 */
import { ProjectCenter } from '../../../src/api/projectCenter.ts'
import type {
  OrderBody,
  OrderDeliveryStatus,
  OrderDeliveryVO,
  ProjectOrderStatus,
  ProjectOrderVO,
} from '../../../src/api/projectOrders.ts'
import { own, personOf, signedIn } from '../../accounts.ts'
import {
  get,
  need,
  newId,
  now,
  one,
  page,
  post,
  records,
  Refusal,
  staffReview,
  table,
  where,
  type Call,
  type World,
} from '../../kit.ts'
import {
  bystanders,
  goodAts,
  pairs,
  seedBid,
  seedWork,
  skillsOf,
  workFields,
  workFrom,
  type Bid,
  type Work,
} from '../../seeds/orderedWork.ts'
import { regionNames } from '../common/regions.ts'
import { notifyBidders } from './chosen.ts'

interface OrderBid extends Bid {
  state: OrderDeliveryStatus
  auditInfo?: string
}
interface Order extends Work {
  state: ProjectOrderStatus
  auditInfo?: string
  bids: OrderBid[]
}

const maxBids = 5
/**
 * Used for orders and bids alike, so a rejection sets the state and its explanation together.
 */
const refused = { state: -1, auditInfo: '描述太简单，请写明工作范围和时间要求' } as const

// Columns: name, as in `seedId('order open 罗建国')`; state; states of the bids, the provider's first.
const stages = table(`
review 1 -
refused -1 -
open 2 0,2,2
fresh 2 -
full 2 2,2,2,2,2
waiting 2 1,2
returned 2 -1,2
unwanted -2 -
choice 3 2,2,2
late -3 2,2
won 4 3,4,4
lost 4 4,3,4`)

/**
 * Each pair of accounts gets one order for each of the twelve stages, so every situation can be
 * found for every publisher in `pairs`.
 */
const orders = records(() =>
  pairs.flatMap(([publisher, provider]) =>
    stages.map(([name = '', state, bids = ''], i): Order => {
      const work = seedWork(`order ${name}`, publisher, i)
      const bidders = [provider, ...bystanders]
      return {
        ...work,
        ...(state === '-1' && refused),
        state: Number(state) as ProjectOrderStatus,
        bids: bids.split(',').flatMap((state, n) => {
          // The position in the list picks the bidder, even where no bid results: in "0,2,2" the
          // provider has no bid and the first two bystanders have approved ones.
          const bid = { ...seedBid(work, bidders[n]!, n), state: Number(state) as OrderDeliveryStatus }
          // Both "0" and "-" end up here without a bid, since `Number('-')` is NaN and counts as
          // false.
          return Number(state) ? [state === '-1' ? { ...bid, ...refused } : bid] : []
        }),
      }
    }),
  ),
)

get(ProjectCenter.getAttr, () => goodAts)
post(ProjectCenter.systemConfig, () => ({ value: maxBids }))

/** The publisher sees a bid once the staff has approved it. */
const passed = ({ bids }: Order) => bids.filter(({ state }) => state > 1)
/**
 * Waiting and rejected bids don't take up one of the five places, because `passed` leaves out
 * states 1 and -1.
 */
const isOpen = (order: Order) => order.state === 2 && passed(order).length < maxBids
/**
 * Turns "2099-01-01 23:59:59" into "2099-01-01T23:59:59". Only the first space is replaced.
 */
const timeOf = (text: string) => text.replace(' ', 'T')

function shown(world: World, order: Order): ProjectOrderVO {
  const { name, avatar, phone } = personOf(world, order.userId) ?? {}
  return {
    baseOrderInfo: {
      orderNo: order.id,
      state: order.state,
      type: order.type.value,
      province: order.province,
      city: order.city,
      amount: order.budget,
      buyValidtime: timeOf(order.endTime),
      sellValidtime: timeOf(order.bidEndTime),
      described: order.introduce,
      created: timeOf(order.createTime),
    },
    extendOrderInfo: { attachmentInfo: order.docUrl, auditInfo: order.auditInfo },
    typeSysConfig: { description: order.type.description },
    citysInfo: { provinceName: regionNames(order.province), cityName: regionNames(order.city) },
    deliveryCount: passed(order).length,
    orderUserInfo: { realName: name, avatar, ...(order.state === 4 && { phone }) },
  }
}

function shownBid(world: World, { id, userId, ...bid }: OrderBid): OrderDeliveryVO {
  const { realName, name, avatar, phone } = personOf(world, userId) ?? {}
  return {
    baseOrderDeliveryInfo: { orderNo: id, state: bid.state, described: bid.introduce, created: timeOf(bid.createTime) },
    extendOrderInfo: { attachmentInfo: bid.docUrl, auditInfo: bid.auditInfo },
    orderUserInfo: { realName, name, avatar, phone },
    userProjectInfoVO: {
      userProjectGoodAtVOs: skillsOf(world, userId).map((goodAtName) => ({ goodAtName })),
      introduction: '常年在省内工地，随叫随到。',
      provinceName: regionNames('52'),
      cityName: regionNames('5201'),
    },
  }
}

/**
 * Searches only the caller's own orders, so someone else's order number gives the same refusal as
 * an unknown one.
 */
const ownOrder = (call: Call, id = call.input.orderNo) => one(own(call, orders(call.world)), id, '没有找到这个需求')

post(ProjectCenter.queryMyOrderByOrderNo, (call) => shown(call.world, ownOrder(call)))
post(ProjectCenter.getMyDemandBidList, (call) =>
  page(passed(ownOrder(call)), { size: 99 }, (bid) => shownBid(call.world, bid)),
)
post(ProjectCenter.demandContentDetails, ({ world, input }) =>
  page(where(orders(world), { id: input.orderNo }), input, (order) => shown(world, order)),
)

post(ProjectCenter.updateOrder, (call) => {
  const order = ownOrder(call)
  if (order.state !== -1) throw new Refusal('只能修改未通过审核的需求')
  // This comes before the order is touched, so a refusal here leaves the stored order as it was.
  const sent = need(call.input, workFields)
  // The state and `auditInfo` come last so that they override whatever `workFrom` takes over from
  // the old order, above all the old rejection text.
  Object.assign(order, workFrom(sent as OrderBody, order.userId, order), { state: 1, auditInfo: undefined })
  // The reviewer's reason only decides the outcome; its text is dropped in favour of the fixed one
  // in `refused`.
  staffReview(call.world, order.introduce, (reason) => Object.assign(order, reason ? refused : { state: 2 }))
})

post(ProjectCenter.selectBid, (call) => {
  const chosen = String(call.input.orderNo)
  // The number sent is that of a bid, and the order is found through it. Bids that the staff
  // hasn't approved can't be chosen.
  const order = own(call, orders(call.world)).find((order) => passed(order).some(({ id }) => id === chosen))
  if (!order) throw new Refusal('没有找到这个投标')
  if (order.state !== 2 && order.state !== 3) throw new Refusal('现在不能选标')
  order.state = 4
  // Every other bid on the order becomes 4, whatever its state was. This must come before the
  // notification, which finds the winner by state 3.
  for (const bid of order.bids) bid.state = bid.id === chosen ? 3 : 4
  notifyBidders(call.world, order.type.description, order.bids, order.bids.find(({ state }) => state === 3)!.userId)
})

/** Finds an order and the caller's bid on it, by the number of either. */
function findBid(call: Call, number: unknown) {
  const { userId } = signedIn(call)
  for (const order of orders(call.world)) {
    // May be undefined: a caller who hasn't bid still finds the order by the order's number, but
    // never by the number of another person's bid.
    const bid = order.bids.find((bid) => bid.userId === userId)
    if (order.id === number || bid?.id === number) return { order, bid }
  }
  return undefined
}
function ownBid(call: Call) {
  const { order, bid } = findBid(call, call.input.orderNo) ?? {}
  if (!order || !bid) throw new Refusal('没有找到您的投标')
  return { order, bid }
}
post(ProjectCenter.getDemandInfo, (call) => shown(call.world, ownBid(call).order))
post(ProjectCenter.getBidInfo, (call) => shownBid(call.world, ownBid(call).bid))

/**
 * A rejected bid, state -1, doesn't stand in the way of a new one; a bid in any other state does.
 * The order must still be open in both cases.
 */
function refuseBid(call: Call, order: Order, bid?: OrderBid) {
  if (order.userId === signedIn(call).userId) throw new Refusal('不能投自己发布的需求')
  if (bid && bid.state !== -1) throw new Refusal('您已投过这个需求')
  if (!isOpen(order)) throw new Refusal('这个需求已停止投标')
}
// Only checks whether the caller could bid and stores nothing. The bid itself is added by
// `bidOnOrder`.
post(ProjectCenter.orderDeliveryStateTo1, (call) => {
  const { order, bid } = findBid(call, call.input.objectOrderNo) ?? {}
  if (!order) throw new Refusal('没有找到这个需求')
  refuseBid(call, order, bid)
})

/** Adds a bid, or replaces a rejected one. Returns false if there is no order with this number. */
export function bidOnOrder(call: Call, { parentId, introduce, docUrl = '' }: Call['input']) {
  const { order, bid } = findBid(call, parentId) ?? {}
  if (!order) return false
  refuseBid(call, order, bid)
  const { userId } = signedIn(call)
  // A replacement keeps the number of the rejected bid, so a number the bidder already holds goes
  // on working.
  const sent: OrderBid = { id: bid?.id ?? newId(), userId, introduce, docUrl, createTime: now(), state: 1 }
  // The old bid is taken out by identity and the new one put at the end, which leaves the caller
  // with one bid on the order.
  order.bids = [...order.bids.filter((other) => other !== bid), sent]
  // The callback changes the very object now in `order.bids`. Storing a copy there would leave the
  // bid in state 1 for good.
  staffReview(call.world, introduce, (reason) => Object.assign(sent, reason ? refused : { state: 2 }))
  return true
}

/** The caller's bid on an order, as a list. */
export const bidsOnOrder = (call: Call): OrderBid[] => {
  const bid = findBid(call, call.input.parentId)?.bid
  return bid ? [bid] : []
}
