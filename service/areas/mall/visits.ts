/*
 * Keeps the goods that users follow and those they have viewed, as two lists of the same kind of
 * row. `findOwn` looks for the caller's row first, so following twice or viewing again adds no
 * second one. Following also moves `collectSum` of the goods, which is stored apart from the rows.
 * The lists read the goods anew when they are shown, so they carry current prices and counts.
 */
import { Mall, moduleTypes, type FollowVO, type FootprintVO } from '../../../src/api/mall.ts'
import { caller, own, signedIn } from '../../accounts.ts'
import { get, newId, now, page, post, records, Refusal, remove, type Call } from '../../kit.ts'
import { seedFollows, seedFootprints } from '../../seeds/buyers.ts'
import type { Goods } from '../../seeds/goods.ts'
import { goodsOf, listed } from './shelf.ts'

/** Goods that a user follows or has viewed. */
export interface Visit {
  /**
   * Names the row, not the goods; deleting goes by it.
   */
  id: string
  userId: string
  goodsId: string
  updateTime: string
}
export const follows = records((): Visit[] => seedFollows())
export const footprints = records((): Visit[] => seedFootprints())

/**
 * Without a signed-in user the id is undefined and matches no row.
 */
const findOwn = (call: Call, visits: Visit[], goodsId: string) =>
  visits.find((visit) => visit.userId === caller(call)?.userId && visit.goodsId === goodsId)

export const isFollowed = (call: Call, goodsId: string) => !!findOwn(call, follows(call.world), goodsId)

const visit = (call: Call, goodsId: string): Visit => ({
  id: newId(),
  userId: signedIn(call).userId,
  goodsId,
  updateTime: now(),
})

/** Adds goods to the caller's history, or moves them to its front. */
export function leaveFootprint(call: Call, { id }: Goods) {
  // Goods can be viewed without an account, but a row needs a user to belong to.
  if (!caller(call)) return
  const all = footprints(call.world)
  const old = findOwn(call, all, id)
  // Taken out first, or the goods would appear twice. The row keeps its id and gets a new time.
  if (old) all.splice(all.indexOf(old), 1)
  all.unshift(old ? { ...old, updateTime: now() } : visit(call, id))
}

post(Mall.userCollect, (call) => {
  signedIn(call)
  const goods = goodsOf(call.world, call.input.parentId)
  if (call.input.moduleType !== moduleTypes[goods.goodsNature]) throw new Refusal('关注类型有误')
  const all = follows(call.world)
  const old = findOwn(call, all, goods.id)
  // `collected` is the wanted state, not a switch: asking for what already holds ends here, and
  // `collectSum` stays as it is.
  if (!!old === !!call.input.collected) return
  goods.collectSum += old ? -1 : 1
  if (old) all.splice(all.indexOf(old), 1)
  else all.unshift(visit(call, goods.id))
})

const ids = (call: Call) => String(call.input.ids ?? '').split(',')
const removeOwn = (call: Call, all: Visit[]) => remove(all, ids(call), own(call, all))

get(Mall.collectList, (call) =>
  page(own(call, follows(call.world)), call.input, ({ id, goodsId }: Visit): FollowVO => {
    const detailVO = listed(goodsOf(call.world, goodsId))
    return { id, detailVO, salesSum: detailVO.salesSum, collectSum: detailVO.collectSum }
  }),
)
post(Mall.collectDelete, (call) => {
  const gone = follows(call.world).filter(({ id }) => ids(call).includes(id))
  removeOwn(call, follows(call.world))
  for (const { goodsId } of gone) goodsOf(call.world, goodsId).collectSum--
})

get(Mall.footprintList, (call) =>
  page(own(call, footprints(call.world)), call.input, ({ id, goodsId, updateTime }: Visit): FootprintVO => ({
    id,
    updateTime,
    detailVO: listed(goodsOf(call.world, goodsId)),
  })),
)
post(Mall.footprinttDelete, (call) => removeOwn(call, footprints(call.world)))
