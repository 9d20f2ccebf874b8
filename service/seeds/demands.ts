import type { EngineeringStatus, EngineeringVO, WorkLogVO } from '../../src/api/projectCenter.ts'
import { accounts } from '../accounts.ts'
import { dictKeys } from '../areas/common/dictionaries.ts'
import { regionNames } from '../areas/common/regions.ts'
import { approvedProviders } from '../areas/projects/providers.ts'
import { daysAgo, seedId, seedText, table, where, type World } from '../kit.ts'

export const [waiting, open, running, finished, refused] = [1, 3, 4, 5, 6] as const

/** A demand with the fields that only the service knows. */
export interface Demand extends Omit<EngineeringVO, 'providerNum'> {
  /** The publisher. */
  userId: string
  bidEndTime: string
  tenders: { userId: string; createTime: string }[]
  /** The provider who won. */
  chosen?: string
  log: WorkLogVO[]
}

// Columns: type, city, yuan, name, what is to be done.
const lines = table(seedText('demands'))
/** Their states, in turn. */
const stages: EngineeringStatus[] = [
  open,
  open,
  running,
  open,
  finished,
  open,
  refused,
  finished,
  open,
  running,
  finished,
]
/** Newest first. */
const remarks = ['按意见修改完毕，准备验收。', '第一批成果已提交，等待甲方确认。', '已进场，完成现场交底。']

export const seedDemands = (world: World) =>
  lines.map(([categoryName = '', city = '', amount, name = '', content], i): Demand => {
    const people = accounts(world)
    const { userId } = people[i % people.length]!.person
    const status = stages[i % stages.length]!
    const regionCode = `${city.slice(0, 2)},${city}`
    const age = i / 2

    const categoryId = dictKeys('eng_clazz', categoryName)!
    const suited = where(approvedProviders(world), { providerGoodatId: categoryId.split(',')[0] })
    const others = suited.filter((provider) => provider.userId !== userId)
    const bidders = status === refused ? 0 : status === open ? (i * 5 + 3) % 7 : 2 + (i % 4)
    const tenders = others.slice(0, bidders).map((_, n) => ({
      userId: others[(i + n) % others.length]!.userId,
      createTime: daysAgo((age * (n + 1)) / 8, '15:20:00'),
    }))
    const begun = status === running || status === finished

    return {
      id: seedId(`demand ${i}`),
      name,
      content: `<p>${content}</p>`,
      amount: amount ? Number(amount) : undefined,
      bond: i % 4 ? 0 : Math.round(Number(amount) / 10),
      categoryId,
      categoryName,
      regionCode,
      region: regionNames(regionCode, '-'),
      companyId: i % 3 ? undefined : seedId(`company ${(i / 3) % 6}`),
      status,
      createTime: daysAgo(age, '08:26:00'),
      bidEndTime: daysAgo(-3 - ((i * 4) % 25), '17:00:00'),
      businessPerson: i % 2 ? undefined : { avatar: '/static/seed/face-d.jpg' },
      userId,
      tenders,
      chosen: begun ? tenders[0]!.userId : undefined,
      log: begun
        ? remarks.map((remark, n) => ({ remark, createTime: daysAgo((age * (n + 1)) / 4, `1${4 - n}:30:00`) }))
        : [],
    }
  })
