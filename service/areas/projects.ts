/*
 * Brings demands from publishing to completion. Providers bid on an open demand, its publisher
 * chooses one of them, which makes it running, and either of the two adds to the log and finishes
 * it. `demandFor` guards these steps by role and status, so a step out of turn is refused. `shown`
 * prepares stored demands for the caller, dropping internal fields and adding phones by role. The
 * first demands are seeded from a text file.
 */
import { readFileSync } from 'node:fs'
import type { OpenDemand } from '../../src/api/common.ts'
import {
  ProjectCenter,
  type EngineeringStatus,
  type EngineeringVO,
  type TenderVO,
  type WorkLogVO,
} from '../../src/api/projectCenter.ts'
import { accounts, caller, personOf, signedIn } from '../accounts.ts'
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
  seedId,
  staffReview,
  type Call,
  type World,
} from '../kit.ts'
import { dictKeys } from './dictionaries.ts'
import { approvedProviders, profile, providerOf } from './providers.ts'
import { regionNames } from './regions.ts'

const [waiting, open, running, finished, refused] = [1, 3, 4, 5, 6] as const
const [undecided, won, lost] = [0, 1, 2] as const

/** A demand with what the service alone knows of it. */
interface Demand extends Omit<EngineeringVO, 'providerNum'> {
  publisher: string
  bidEndTime: string
  /**
   * New bids go to the front, and `tenderSubmit` refuses a second one from the same user.
   */
  tenders: { userId: string; createTime: string }[]
  /** The provider who won. */
  chosen?: string
  log: WorkLogVO[]
}

/** How the seeds stand, in turn. */
const stages: EngineeringStatus[] = [open, open, running, open, finished, open, refused, open, open, running, open]
const remarks = ['已进场，完成现场交底。', '第一批成果已提交，等待甲方确认。', '按意见修改完毕，准备验收。']

/**
 * `i` is the line's position and decides, mostly by remainders, what the text leaves out, so the
 * seeds vary without chance. Only five fields are read, so content with a space in it would be cut
 * there.
 */
function seedDemand(world: World, line: string, i: number): Demand {
  const [categoryName = '', city = '', amount, name = '', content] = line.split(' ')
  const people = accounts(world)
  const publisher = people[i % people.length]!.person.userId
  const status = stages[i % stages.length]!
  // The first two characters go in front: '1234' becomes '12,1234'.
  const regionCode = `${city.slice(0, 2)},${city}`

  const providers = approvedProviders(world).filter(({ userId }) => userId !== publisher)
  // Refused demands get no bids and open ones 0 to 6: position 3 gives 15 % 7 = 1. Begun ones get
  // 2 to 5, never none, because the first bidder becomes the chosen provider.
  const bidders = status === refused ? 0 : status === open ? (i * 5) % 7 : 2 + (i % 4)
  // With 10 providers, position 2 picks indexes 6, 7, 8 and 9. At least one provider must remain,
  // or there is nobody to read `userId` from.
  const tenders = Array.from({ length: bidders }, (_, n) => ({
    userId: providers[(i * 3 + n * 11) % providers.length]!.userId,
    createTime: daysAgo((i * 3 - n) / 8, '15:20:00'),
  }))
  const begun = status === running || status === finished

  // The remarks are in order of work, so they are dated first and then reversed: position 4 puts
  // them 1.5, 1 and 0.5 days back and lists the last one first. One demand in three belongs to a
  // company, six companies in turn.
  return {
    id: seedId(`demand ${i}`),
    name,
    content: `<p>${content}</p>`,
    amount: amount ? Number(amount) : undefined,
    bond: i % 4 ? 0 : Math.round(Number(amount) / 10),
    categoryId: dictKeys('eng_clazz', categoryName)!,
    categoryName,
    regionCode,
    region: regionNames(regionCode, '-'),
    companyId: i % 3 ? undefined : seedId(`company ${(i / 3) % 6}`),
    status,
    createTime: daysAgo(i / 2, '08:26:00'),
    bidEndTime: daysAgo(-3 - ((i * 4) % 25), '17:00:00'),
    businessPerson: i % 2 ? undefined : { avatar: '/static/seed/face-d.jpg' },
    publisher,
    tenders,
    chosen: begun ? tenders[0]!.userId : undefined,
    log: begun
      ? remarks.map((remark, n) => ({ remark, createTime: daysAgo((i * (3 - n)) / 8, `1${n}:30:00`) })).reverse()
      : [],
  }
}

const demands = records((world) =>
  readFileSync(new URL('demands.txt', import.meta.url), 'utf8')
    .trim()
    .split('\n')
    .map((line, i) => seedDemand(world, line, i)),
)

/** What a caller may see: phones go from the publisher to the chosen provider, and back. */
function shown(call: Call, { publisher, tenders, chosen, ...demand }: Demand): EngineeringVO {
  // Undefined for a visitor, as is `chosen` before a choice. Testing `own` first below keeps the
  // two from matching, which would give visitors the publisher's phone.
  const own = caller(call)?.userId
  const person = personOf(call.world, publisher)
  const provider = chosen ? providerOf(call.world, chosen) : undefined
  // `publisher`, `tenders` and `chosen` were taken out in the parameters, so of the bids just
  // their number goes out.
  return {
    ...demand,
    providerNum: tenders.length,
    adminName: person?.name,
    adminAvatar: person?.avatar,
    ...(own && own === chosen && { engPhone: person?.phone }),
    ...(own === publisher &&
      provider && {
        provider: { providerName: provider.providerName },
        avatar: provider.providerImage && JSON.parse(provider.providerImage).link,
        // Only persons name a phone when they apply.
        beBidPhone: provider.userPhone ?? personOf(call.world, provider.userId)?.phone,
      }),
  }
}
const pageOf = (call: Call, found: Demand[]) => {
  const { records, ...rest } = page(found, call.input)
  return { ...rest, records: records.map((demand) => shown(call, demand)) }
}

/** The home page's open demands, the newest first. */
export const openDemands = (world: World): OpenDemand[] =>
  demands(world)
    .filter(({ status }) => status === open)
    .map(({ id, name, amount, bidEndTime }) => ({ id, introduce: name, budgetMoney: Number(amount ?? 0), bidEndTime }))

/**
 * Demands under review or refused stay out of the public list; the publisher finds them through
 * `tenderSelfList`.
 */
const publicStages: EngineeringStatus[] = [open, running, finished]
const ends = ({ status, bidEndTime }: Demand) => (status === open ? '' : '~') + bidEndTime

get(ProjectCenter.engineeringList, (call) => {
  const { categoryId, status, dateOrder, keyword = '', companyId } = call.input
  // A filter that wasn't sent lets everything through, and an empty keyword is contained in any
  // text. `filter` makes a new array, so sorting it leaves the stored order alone.
  const found = demands(call.world).filter(
    (demand) =>
      publicStages.includes(demand.status) &&
      (!status || demand.status === Number(status)) &&
      (!categoryId || demand.categoryId.split(',').includes(categoryId)) &&
      (!companyId || demand.companyId === companyId) &&
      (demand.name + demand.content).includes(keyword),
  )
  if (dateOrder === '2') found.sort((a, b) => ends(a).localeCompare(ends(b)))
  return pageOf(call, found)
})

get(ProjectCenter.engineeringRead, (call) => shown(call, one(demands(call.world), call.input.id, '没有找到这个项目')))

/**
 * `amount` and `companyId` aren't listed because a demand may do without them.
 */
const fields = { name: '项目名称', categoryId: '项目类型', content: '项目内容', regionCode: '项目地区' }

post(ProjectCenter.engineeringPost, (call) => {
  const { userId: publisher } = signedIn(call)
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
    publisher,
    tenders: [],
    log: [],
  }
  demands(call.world).unshift(demand)
  staffReview(name, (reason) => (demand.status = reason ? refused : open))
  return null
})

get(ProjectCenter.tenderSelfList, (call) => {
  const { userId } = signedIn(call)
  const { status, companyId } = call.input
  const own = demands(call.world).filter(
    (demand) =>
      demand.publisher === userId &&
      (!status || demand.status === Number(status)) &&
      (!companyId || demand.companyId === companyId),
  )
  return pageOf(call, own)
})

const isPublisher = ({ publisher }: Demand, userId: string) => publisher === userId
const isParty = ({ publisher, chosen }: Demand, userId: string) => [publisher, chosen].includes(userId)

/** The demand of a call, if the caller has that part in it and it stands where the action needs it. */
function demandFor(call: Call, id: string, part: typeof isParty, status: EngineeringStatus) {
  const demand = one(demands(call.world), id, '没有找到这个项目')
  if (!part(demand, signedIn(call).userId)) throw new Refusal('没有权限操作这个项目')
  if (demand.status !== status) throw new Refusal('项目状态已变化，请刷新后再试')
  return demand
}

post(ProjectCenter.tenderSubmit, (call) => {
  const { userId } = signedIn(call)
  if (!providerOf(call.world, userId)) throw new Refusal('您还不是认证服务商', 41001, 400)
  // The role test lets everyone pass, since any provider may bid; the publisher is refused below
  // with a message that says why.
  const demand = demandFor(call, call.input.engId, () => true, open)
  if (demand.publisher === userId) throw new Refusal('不能投自己发布的项目')
  if (demand.tenders.some((tender) => tender.userId === userId)) throw new Refusal('您已投过这个项目')
  demand.tenders.unshift({ userId, createTime: now() })
  return null
})

const tenderStatus = ({ chosen }: Demand, userId: string) => (!chosen ? undecided : chosen === userId ? won : lost)

get(ProjectCenter.tenderList, (call) => {
  const { userId } = signedIn(call)
  const { engId, status } = call.input
  const all = demands(call.world)
  // With `engId` the publisher gets the bids on that demand, and others get an empty list. Without
  // it, callers get their own bids on all demands.
  const asked = engId ? all.filter((demand) => demand.id === engId && isPublisher(demand, userId)) : all
  const found = asked.flatMap((demand) =>
    demand.tenders
      .filter((tender) => engId || tender.userId === userId)
      .map((tender): TenderVO & { createTime: string } => ({
        status: tenderStatus(demand, tender.userId),
        createTime: tender.createTime,
        engEngineering: shown(call, demand),
        engProvider: profile(providerOf(call.world, tender.userId)!),
      })),
  )
  // 0 means undecided and is a valid filter, hence the test for undefined and not for a falsy
  // value.
  return page(
    found
      .filter((tender) => status === undefined || tender.status === Number(status))
      .sort((a, b) => b.createTime.localeCompare(a.createTime)),
    call.input,
  )
})

post(ProjectCenter.tenderChoose, (call) => {
  const { engId, providerId } = call.input
  // Requiring an open demand makes the choice final, because the demand is running afterwards.
  const demand = demandFor(call, engId, isPublisher, open)
  if (!demand.tenders.some(({ userId }) => userId === providerId)) throw new Refusal('这个服务商没有投标')
  Object.assign(demand, { chosen: providerId, status: running })
  return null
})

post(ProjectCenter.engineeringFinish, (call) => {
  demandFor(call, call.input.id, isParty, running).status = finished
  return null
})

post(ProjectCenter.logSubmit, (call) => {
  const { engId, remark } = need(call.input, { remark: '日志内容' })
  demandFor(call, engId, isParty, running).log.unshift({ remark, createTime: now() })
  return null
})
get(ProjectCenter.logList, (call) =>
  page(one(demands(call.world), call.input.engId, '没有找到这个项目').log, call.input),
)

// Without the first test, a call that names no user would match the demands that have no chosen
// provider.
get(ProjectCenter.projectList, (call) =>
  pageOf(
    call,
    demands(call.world).filter(({ chosen }) => chosen && chosen === call.input.userId),
  ),
)
