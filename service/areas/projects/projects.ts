/*
 * Keeps the demands with their tenders and logs, and leads each from waiting through the staff's
 * review to open or refused, then to running and finished. `demandOf` decides who may see a
 * demand, and `demandFor` builds on it to check the caller's part and the state before a tender, a
 * choice, a log entry or the end. Replies pass through `shown`, which adds contact data according
 * to the caller. Whether a tender has won isn't stored but worked out from the demand's `chosen`.
 */
import type { OpenDemand } from '../../../src/api/common.ts'
import {
  ProjectCenter,
  type EngineeringStatus,
  type EngineeringVO,
  type TenderVO,
} from '../../../src/api/projectCenter.ts'
import { caller, own, personOf, signedIn } from '../../accounts.ts'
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
  staffReview,
  where,
  type Call,
  type World,
} from '../../kit.ts'
import { finished, open, refused, running, seedDemands, waiting, type Demand } from '../../seeds/demands.ts'
import { approved } from '../../seeds/providers.ts'
import { notifyBidders } from './chosen.ts'
import { profile, providerOf } from './providers.ts'

const [undecided, won, lost] = [0, 1, 2] as const

const demands = records(seedDemands)

/** What the caller may see: only the publisher and the chosen provider get each other's phone number. */
function shown(call: Call, { userId, tenders, chosen, ...demand }: Demand): EngineeringVO {
  // Undefined for a caller who isn't signed in. `chosen` is undefined too until the choice, so
  // without the `who &&` below the two would be equal and such a caller would get the publisher's
  // phone number.
  const who = caller(call)?.userId
  const publisher = personOf(call.world, userId)
  const provider = chosen ? providerOf(call.world, chosen) : undefined
  return {
    ...demand,
    providerNum: tenders.length,
    adminName: publisher?.name,
    adminAvatar: publisher?.avatar,
    ...(who && who === chosen && { engPhone: publisher?.phone }),
    ...(who === userId &&
      provider && {
        provider: { providerName: provider.providerName },
        avatar: provider.providerImage && JSON.parse(provider.providerImage).link,
        // Companies don't enter a phone number when they apply.
        beBidPhone: provider.userPhone ?? personOf(call.world, provider.userId)?.phone,
      }),
  }
}
const pageOf = (call: Call, found: Demand[]) => page(found, call.input, (demand) => shown(call, demand))

/** The newest first. */
export const openOnes = (world: World) => demands(world).filter(({ status }) => status === open)
/** For the home page. */
export const openDemands = (world: World): OpenDemand[] =>
  openOnes(world).map(({ id, name, amount, bidEndTime }) => ({
    id,
    introduce: name,
    budgetMoney: Number(amount ?? 0),
    bidEndTime,
  }))

const isPublic = ({ status }: Demand) => status === open || status === running || status === finished
const ends = ({ status, bidEndTime }: Demand) => (status === open ? '' : '~') + bidEndTime

get(ProjectCenter.engineeringList, (call) => {
  const { categoryId, status, dateOrder, keyword = '', companyId } = call.input
  // Demands that aren't public are dropped first, so asking for the status of waiting or refused
  // ones finds nothing. An empty keyword is contained in every text and so filters nothing.
  const found = where(demands(call.world).filter(isPublic), { categoryId, status, companyId }).filter(
    ({ name, content }) => (name + content).includes(keyword),
  )
  // Sorting works in place, but `found` is a new array from `filter`, so the stored order stays as
  // it is.
  if (dateOrder === '2') found.sort((a, b) => ends(a).localeCompare(ends(b)))
  return pageOf(call, found)
})

/** Until the staff approves a demand, only its publisher sees it. */
function demandOf(call: Call, id: string) {
  const demand = one(demands(call.world), id, '没有找到这个项目')
  // The message is the same as for an unknown number, so a caller can't tell that a hidden demand
  // exists.
  if (!isPublic(demand) && demand.userId !== caller(call)?.userId) throw new Refusal('没有找到这个项目')
  return demand
}
get(ProjectCenter.engineeringRead, (call) => shown(call, demandOf(call, call.input.id)))
get(ProjectCenter.logList, (call) => page(demandOf(call, call.input.engId).log, call.input))

const fields = { name: '项目名称', categoryId: '项目类型', content: '项目内容', regionCode: '项目地区' }

post(ProjectCenter.engineeringPost, (call) => {
  const { userId } = signedIn(call)
  const { name, categoryId, categoryName, content, regionCode, region, amount, companyId } = need(call.input, fields)
  const demand: Demand = {
    id: newId(),
    name,
    categoryId,
    categoryName,
    content,
    regionCode,
    region,
    companyId,
    amount: amount ? Number(amount) : undefined,
    status: waiting,
    createTime: now(),
    bidEndTime: daysAgo(-15, '17:00:00'),
    userId,
    tenders: [],
    log: [],
  }
  // Putting it at the front keeps the newest first, as `openOnes` promises. The review below
  // changes this same object, so the list shows the result without another step.
  demands(call.world).unshift(demand)
  staffReview(call.world, name, (reason) => (demand.status = reason ? refused : open))
})

get(ProjectCenter.tenderSelfList, (call) => {
  const { status, companyId } = call.input
  return pageOf(call, where(own(call, demands(call.world)), { status, companyId }))
})

const isPublisher = (demand: Demand, who: string) => demand.userId === who
/**
 * Before the choice `chosen` is undefined and equals no user's id, so only the publisher is a
 * party.
 */
const isParty = ({ userId, chosen }: Demand, who: string) => [userId, chosen].includes(who)

/** Finds a demand, and refuses callers without that role in it and demands in another state. */
function demandFor(call: Call, id: string, part: typeof isParty, status: EngineeringStatus) {
  // The checks run from visibility over the caller's part to the state, so an outsider learns
  // nothing about the state of a hidden demand.
  const demand = demandOf(call, id)
  if (!part(demand, signedIn(call).userId)) throw new Refusal('没有权限操作这个项目')
  if (demand.status !== status) throw new Refusal('项目状态已变化，请刷新后再试')
  return demand
}

post(ProjectCenter.tenderSubmit, (call) => {
  const { userId } = signedIn(call)
  if (providerOf(call.world, userId)?.status !== approved) throw new Refusal('您还不是认证服务商', 41001, 400)
  // Any signed-in caller passes the check of the part here. The publisher is turned away
  // separately below, with a message of their own.
  const demand = demandFor(call, call.input.engId, () => true, open)
  if (demand.userId === userId) throw new Refusal('不能投自己发布的项目')
  if (demand.tenders.some((tender) => tender.userId === userId)) throw new Refusal('您已投过这个项目')
  demand.tenders.unshift({ userId, createTime: now() })
})

/**
 * Without a choice every tender is 0. Once user A is chosen, A's tender is 1 and all others are 2,
 * with no tender being changed.
 */
const tenderStatus = ({ chosen }: Demand, userId: string) => (!chosen ? undecided : chosen === userId ? won : lost)

/** The tenders for one of the caller's demands, or those of one user. Without `userId`, everybody's. */
get(ProjectCenter.tenderList, (call) => {
  signedIn(call)
  const { engId, userId, status } = call.input
  // With the number of someone else's demand the list is empty, not refused, because only the
  // caller's own demands are searched.
  const asked = engId ? where(own(call, demands(call.world)), { id: engId }) : demands(call.world)
  // The status has to be worked out here, since the filter on `status` below needs it and the
  // stored tenders have none.
  const found = asked.flatMap((demand) =>
    where(demand.tenders, { userId }).map((tender) => ({
      ...tender,
      demand,
      status: tenderStatus(demand, tender.userId),
    })),
  )
  return page(
    where(found, { status }).sort((a, b) => b.createTime.localeCompare(a.createTime)),
    call.input,
    ({ demand, userId, status, createTime }): TenderVO => ({
      status,
      createTime,
      engEngineering: shown(call, demand),
      engProvider: profile(providerOf(call.world, userId)!),
    }),
  )
})

post(ProjectCenter.tenderChoose, (call) => {
  const { engId, providerId } = call.input
  const demand = demandFor(call, engId, isPublisher, open)
  if (!demand.tenders.some(({ userId }) => userId === providerId)) throw new Refusal('这个服务商没有投标')
  // Both are set together: `chosen` settles the result of all tenders and who sees whose phone
  // number, and the running state rules out a second choice.
  Object.assign(demand, { chosen: providerId, status: running })
  notifyBidders(call.world, demand.name, demand.tenders, providerId)
})

post(ProjectCenter.engineeringFinish, (call) => {
  // Either party may end the project, but only once, as it is no longer running afterwards.
  demandFor(call, call.input.id, isParty, running).status = finished
})

post(ProjectCenter.logSubmit, (call) => {
  // Only the remark is listed as required. A wrong or absent `engId` is caught by `demandFor`,
  // which then finds no demand.
  const { engId, remark } = need(call.input, { remark: '日志内容' })
  demandFor(call, engId, isParty, running).log.unshift({ remark, createTime: now() })
})

// Without a user the list is empty on purpose of the condition: a filter with an undefined value
// would let every demand through.
get(ProjectCenter.projectList, (call) =>
  pageOf(call, call.input.userId ? where(demands(call.world), { chosen: call.input.userId }) : []),
)
