// Circles: groups of the workplace show, each with an administrator.
import { WorkplaceShow, type CircleRelation, type CircleVO } from '../../../src/api/workplaceShow.ts'
import { caller, own, personOf, signedIn } from '../../accounts.ts'
import { get, need, newId, now, one, page, post, records, Refusal, remove, type Call, type World } from '../../kit.ts'
import { seedCircles, type Circle } from '../../seeds/show.ts'

export const circles = records(seedCircles)

export const circleOf = (world: World, id: unknown) => one(circles(world), id, '该圈子已解散')

function relation({ userId, members, applications }: Circle, who?: string): CircleRelation {
  if (!who) return 2
  if (userId === who) return 4
  if (members.has(who)) return 1
  return applications.some((application) => application.userId === who) ? 0 : 2
}

const shown =
  (call: Call) =>
  ({ members, applications, ...circle }: Circle): CircleVO => ({
    ...circle,
    memberSize: members.size,
    adminAvatar: personOf(call.world, circle.userId)?.avatar,
    type: relation({ members, applications, ...circle }, caller(call)?.userId),
  })

/** A circle that the caller may read. */
export function visibleCircle(call: Call, id: unknown) {
  const circle = circleOf(call.world, id)
  if (circle.examined === 2 && !circle.members.has(caller(call)?.userId ?? '')) throw new Refusal('私密圈子，请先加入')
  return circle
}
/** A circle in which the caller may post. */
export function memberOf(call: Call, id: unknown) {
  const circle = circleOf(call.world, id)
  if (!circle.members.has(signedIn(call).userId)) throw new Refusal('请先加入圈子')
  return circle
}
/** A circle that the caller administers. */
function administered(call: Call, id: unknown) {
  const circle = circleOf(call.world, id)
  if (circle.userId !== signedIn(call).userId) throw new Refusal('只有圈主可以操作')
  return circle
}

get(WorkplaceShow.getCircleInfo, (call) => page(circles(call.world), call.input, shown(call)))
get(WorkplaceShow.myJoinCircle, (call) => {
  const { userId } = signedIn(call)
  const joined = circles(call.world).filter((circle) => relation(circle, userId) === 1)
  return page(joined, call.input, shown(call))
})
get(WorkplaceShow.myCreateCircle, (call) => {
  const { userId } = signedIn(call)
  const own = circles(call.world).filter((circle) => circle.userId === userId)
  return page(own, call.input, shown(call))
})
get(WorkplaceShow.getCircleInfoDetail, (call) => shown(call)(circleOf(call.world, call.input.circleId)))

const written = ({ name, avatar, circleSynopsis, examined }: Call['input']) => ({
  ...need({ name }, { name: '圈子名称' }),
  name: String(name).slice(0, 30),
  avatar,
  circleSynopsis,
  examined: Number(examined) === 2 ? (2 as const) : (1 as const),
})
post(WorkplaceShow.createCircle, (call) => {
  const { userId } = signedIn(call)
  const members = new Set([userId, ...(call.input.userIds ?? [])])
  circles(call.world).unshift({ ...written(call.input), id: newId(), userId, members, applications: [] })
})
post(WorkplaceShow.updateCircle, (call) => {
  Object.assign(administered(call, call.input.id), written(call.input))
})
post(WorkplaceShow.delCircle, (call) => {
  remove(circles(call.world), call.input.ids, own(call, circles(call.world)))
})

post(WorkplaceShow.addCircle, (call) => {
  const { userId } = signedIn(call)
  const circle = circleOf(call.world, call.input.circleId)
  if (circle.examined === 1) circle.members.add(userId)
  else if (relation(circle, userId) === 2) circle.applications.unshift({ id: newId(), userId, updateTime: now() })
})

const applications = (call: Call) => {
  const { userId } = signedIn(call)
  return circles(call.world)
    .filter((circle) => circle.userId === userId)
    .flatMap((circle) => circle.applications.map((application) => ({ ...application, circle })))
}
get(WorkplaceShow.getCircleApply, (call) =>
  page(applications(call), call.input, ({ id, userId, updateTime, circle }) => {
    const { avatar, name } = personOf(call.world, userId) ?? {}
    return { id, avatar, username: name, circleName: circle.name, updateTime }
  }),
)
const answer = (admit: boolean) => (call: Call) => {
  const { id, userId, circle } = one(applications(call), call.input.id, '该申请已处理')
  remove(circle.applications, id)
  if (admit) circle.members.add(userId)
}
post(WorkplaceShow.agreeJoinCircle, answer(true))
post(WorkplaceShow.noAgreeJoinCircle, answer(false))

function leave({ userId, members }: Circle, who: string) {
  if (who === userId) throw new Refusal('圈主不能退出圈子')
  members.delete(who)
}
post(WorkplaceShow.outCircle, (call) => leave(administered(call, call.input.circleId), call.input.userId))
post(WorkplaceShow.outToCircle, (call) => leave(memberOf(call, call.input.circleId), signedIn(call).userId))
