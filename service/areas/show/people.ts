// Who follows whom in the workplace show.
import { TalentCenter } from '../../../src/api/talentCenter.ts'
import type { UserInfo } from '../../../src/api/types.ts'
import { WorkplaceShow, type ShowUserVO } from '../../../src/api/workplaceShow.ts'
import { accounts, caller, personOf, signedIn } from '../../accounts.ts'
import { get, page, post, records, Refusal, type Call, type World } from '../../kit.ts'
import { seedFollows } from '../../seeds/show.ts'
import { regionNames } from '../common/regions.ts'

const follows = records(seedFollows)

function followsOf(world: World, userId: string) {
  const all = follows(world)
  if (!all.has(userId)) all.set(userId, new Set())
  return all.get(userId)!
}

/** Whether the caller follows this person. */
export const isFollowed = (call: Call, userId: string) => followsOf(call.world, caller(call)?.userId ?? '').has(userId)

const fansOf = (world: World, userId: string) =>
  accounts(world)
    .map(({ person }) => person)
    .filter((person) => followsOf(world, person.userId).has(userId))

export const followFigures = (call: Call, userId: string) => ({
  followA: followsOf(call.world, userId).size,
  followB: fansOf(call.world, userId).length,
  followed: isFollowed(call, userId),
})

const shown =
  (call: Call) =>
  ({ userId, avatar, name, workJob, startWorkTime, liveRegion, certTypeName }: UserInfo): ShowUserVO => ({
    userId,
    avatar,
    name,
    userName: name,
    workJob,
    startWorkTime,
    regionValue: regionNames(liveRegion),
    jobsClassKey: workJob,
    certTypeValue: certTypeName,
    followed: isFollowed(call, userId),
  })

const pageOf = (call: Call, people: UserInfo[]) =>
  page(
    people.filter(({ name = '' }) => name.includes(call.input.userName ?? '')),
    call.input,
    shown(call),
  )

get(TalentCenter.workShowFollow, (call) =>
  pageOf(
    call,
    [...followsOf(call.world, signedIn(call).userId)].flatMap((id) => personOf(call.world, id) ?? []),
  ),
)
get(WorkplaceShow.myListFans, (call) => pageOf(call, fansOf(call.world, signedIn(call).userId)))
get(WorkplaceShow.recommendInfo, (call) => {
  const own = caller(call)?.userId
  const others = accounts(call.world).map(({ person }) => person)
  return pageOf(
    call,
    others.filter(({ userId }) => userId !== own && !isFollowed(call, userId)),
  )
})

post(WorkplaceShow.followSave, (call) => {
  const { userId } = signedIn(call)
  const { followUserId } = call.input
  if (!personOf(call.world, followUserId)) throw new Refusal('用户不存在')
  if (followUserId === userId) throw new Refusal('用户自己不能关注自己！')
  const own = followsOf(call.world, userId)
  if (!own.delete(followUserId)) own.add(followUserId)
})
