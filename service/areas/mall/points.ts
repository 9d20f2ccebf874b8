/*
 * Keeps users' points as a log whose entries carry the balance after them, and exchanges points
 * for gifts. `pointsOf` reads the first entry found for a user, so `movePoints` must put new ones
 * at the front. A gift order waits in `exchanges`, without taking stock or points, until
 * `payExchange` runs its `pay`.
 */
import { Mall, type OrderItemVO, type ScoreGoodsVO, type ScoreRuleVO } from '../../../src/api/mall.ts'
import { signOf } from '../../../src/api/mallPoints.ts'
import { own, signedIn } from '../../accounts.ts'
import { daysAgo, get, newId, now, one, page, post, records, Refusal, where, type Call, type World } from '../../kit.ts'
import { seedScoreGoods, seedScoreLogs, type ScoreLog } from '../../seeds/points.ts'

const goods = records(seedScoreGoods)
const logs = records((): ScoreLog[] => seedScoreLogs())

/** One point for every ten yuan. */
const rule: ScoreRuleVO = { returnRate: 10, currencyValue: 1 }
post(Mall.scoreRuleSetting, () => [rule])
/**
 * 12340 fen are 123.4 yuan, so 12.34 points, rounded to 12. From 500 fen on there is at least 1.
 */
export const pointsFor = (fen: number) => Math.round((fen / 100 / rule.returnRate) * rule.currencyValue)

export const pointsOf = (world: World, userId: string) =>
  logs(world).find((log) => log.userId === userId)?.surplusTotal ?? 0

type Move = Pick<ScoreLog, 'userId' | 'busType' | 'total'> & Partial<ScoreLog>

/** Adds or deducts points. The balance can't become negative. */
export function movePoints(world: World, move: Move) {
  if (!move.total) return
  const change = signOf(move.busType) === '+' ? move.total : -move.total
  // A balance of 30 less 50 becomes 0, though the entry still records 50.
  const surplusTotal = Math.max(0, pointsOf(world, move.userId) + change)
  logs(world).unshift({ id: newId(), logNo: newId(), createTime: now(), surplusTotal, ...move })
}

get(Mall.scoreStatistics, (call) => ({
  total: pointsOf(call.world, signedIn(call).userId),
  effectiveDayTime: daysAgo(-180, '23:59:59'),
}))

const months: Record<string, number> = { '1M': 1, '3M': 3, '6M': 6 }
post(Mall.scoreList, (call) => {
  // Times are compared as text: the empty start sorts before any time, and '9' after years that
  // begin with a lower digit.
  const { timeLog, startTime = '', endTime = '9', busType } = call.input
  // A month counts as 30 days, so '3M' reaches back 90. It takes precedence over `startTime`.
  const since = timeLog ? daysAgo(months[timeLog]! * 30) : startTime
  const rows = own(call, logs(call.world)).filter(({ createTime }) => createTime >= since && createTime <= endTime)
  return page(where(rows, { busType }), call.input)
})

get(Mall.scoreInfo, (call) => {
  const { logId, orderNo } = call.input
  const log = own(call, logs(call.world)).find((log) => (logId ? log.id === logId : log.orderNo === orderNo))
  // There is none for an exchange that isn't paid.
  return log!
})

get(Mall.scoreGoodsList, ({ world, input }) =>
  page(goods(world), input, ({ id, name, price, thumbnail }): ScoreGoodsVO => ({ id, name, price, thumbnail })),
)
get(Mall.scoreGoodsDetails, ({ world, input }) => one(goods(world), input.id, '礼品已下架'))

interface Exchange {
  userId: string
  pay: () => void
}
const exchanges = records(() => new Map<string, Exchange>())

/** An order paid with points. It is discarded if it isn't paid. */
export function orderExchange(call: Call, { skuId, goodsSum }: OrderItemVO) {
  const { world } = call
  const { userId } = signedIn(call)
  const found = goods(world).find(({ skus = [] }) => skus.some(({ id }) => id === skuId))
  const sku = found?.skus?.find(({ id }) => id === skuId)
  if (!found || !sku) throw new Refusal('礼品已下架')
  const [orderNo, total] = [newId(), sku.price * goodsSum]
  exchanges(world).set(orderNo, {
    userId,
    pay() {
      // Stock and balance may have changed since the order, so they are tested now, and both
      // before anything is taken. `movePoints` alone would just stop at 0 and let the gift go for
      // too few points.
      if (sku.stock < goodsSum) throw new Refusal('礼品库存不足')
      if (pointsOf(world, userId) < total) throw new Refusal('积分不足')
      sku.stock -= goodsSum
      const { id, name: goodsName, thumbnail, brand } = found
      const orderGoods = { id, goodsName, specifications: sku.field, goodsSum, thumbnail }
      movePoints(world, { userId, busType: 2, total, orderNo, order: { realPrice: total, brand }, orderGoods })
    },
  })
  return { combinedSn: orderNo }
}

export function payExchange(call: Call, orderNo: string) {
  const exchange = exchanges(call.world).get(orderNo)
  // An unknown order gives undefined here and is refused like another user's.
  if (exchange?.userId !== signedIn(call).userId) throw new Refusal('订单不存在或已支付')
  exchange.pay()
  // Comes after `pay`, which throws on refusal, so that the user can try again. Once the entry is
  // gone, a second payment is refused.
  exchanges(call.world).delete(orderNo)
  return ''
}
