// Favourites in the talent centre: posts, notices and people's files.
import { path } from '../../../src/api/path.ts'
import { CollectType, TalentCenter } from '../../../src/api/talentCenter.ts'
import { caller, signedIn } from '../../accounts.ts'
import { daysAgo, need, now, post, records, Refusal, seedId, type Call } from '../../kit.ts'

interface Collected {
  userId: string
  collectType: CollectType
  parentId: string
  updateTime: string
}

/** Newest first. */
const collected = records((): Collected[] =>
  [2, 9, 12].map((place, i) => ({
    userId: seedId('罗建国'),
    collectType: CollectType.post,
    parentId: seedId(`post ${place}`),
    updateTime: daysAgo(1 + i * 3, '20:14:00'),
  })),
)

export const collectionOf = (call: Call, type?: CollectType) => {
  const { userId } = signedIn(call)
  return collected(call.world).filter((one) => one.userId === userId && (!type || one.collectType === type))
}
export const isCollected = (call: Call, type: CollectType, id?: string) =>
  !!caller(call) && collectionOf(call, type).some(({ parentId }) => parentId === id)

/** Sets the state instead of toggling it, so that a repeated call has no effect. */
post(path<null>(TalentCenter.collectManager), (call) => {
  const { userId } = signedIn(call)
  const { collectType, parentId, collected: kept } = need(call.input, { collectType: '收藏类型', parentId: '收藏内容' })
  if (!Object.values(CollectType).includes(collectType)) throw new Refusal('收藏类型有误')
  const all = collected(call.world)
  const at = all.findIndex(
    (one) => one.userId === userId && one.collectType === collectType && one.parentId === parentId,
  )
  if (at >= 0) all.splice(at, 1)
  if (kept) all.unshift({ userId, collectType, parentId, updateTime: now() })
})
