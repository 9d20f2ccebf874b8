import { CollectType } from '../../../src/api/talentCenter.ts'
// People's profiles for recruiters, and the copies that were sent with applications.
import {
  entryCalls,
  UserCenter,
  type FileLists,
  type ResumeDeliveryVO,
  type ResumeRowVO,
} from '../../../src/api/userCenter.ts'
import { toDelivery } from '../../../src/utils/cv/delivery.ts'
import { signedIn } from '../../accounts.ts'
import {
  get,
  need,
  newId,
  one,
  page,
  post,
  records,
  Refusal,
  remove,
  save,
  seedId,
  where,
  type Call,
  type World,
} from '../../kit.ts'
import { emptyFile, seedTalents, type TalentFile } from '../../seeds/talents.ts'
import { isCollected } from '../recruitment/collected.ts'

const files = records(seedTalents)

/** Files with basic information: only these are visible to others. */
export const talentFiles = (world: World) => files(world).filter(({ id }) => id)
export const fileOfUser = (world: World, userId: string) => files(world).find((file) => file.userId === userId)

/** The caller's file. It may get entries before its basic information. */
function ownFile(call: Call): TalentFile {
  const { userId } = signedIn(call)
  const known = fileOfUser(call.world, userId)
  if (known) return known
  const file = emptyFile(userId)
  files(call.world).push(file)
  return file
}

get(UserCenter.resume02Detail, (call) => {
  const own = ownFile(call)
  if (!call.input.id) return own
  const file = one(talentFiles(call.world), call.input.id, '人才档案不存在')
  return { ...file, collected: isCollected(call, CollectType.talent, file.id) }
})

/** Ignores the file's lists, which have their own calls: those sent with the basic information may be outdated. */
function saveBase(call: Call) {
  const own = ownFile(call)
  if (call.input.id && call.input.id !== own.id) throw new Refusal('只能修改自己的人才档案')
  const { userId, id = newId(), workExperienceVOS, experienceVOS, proAchievementVOS, certVOS, intentionVO } = own
  const kept = { userId, id, workExperienceVOS, experienceVOS, proAchievementVOS, certVOS, intentionVO }
  Object.assign(own, call.input, kept)
}
post(UserCenter.resume02Save, saveBase)
post(UserCenter.resume02Update, saveBase)

const needed: Record<keyof FileLists, Record<string, string>> = {
  workExperienceVOS: { companyName: '公司名称', startTime: '入职时间', endTime: '离职时间', takeOffice: '任职岗位' },
  experienceVOS: {
    schoolName: '学校名称',
    major: '专业',
    educationLevel: '学历',
    startTime: '入学时间',
    endTime: '毕业时间',
  },
  proAchievementVOS: { proName: '项目名称', region: '项目地点', role: '担任角色' },
  certVOS: { certType: '证书类别' },
}
type Entry = { id?: string; startTime?: string; issueDate?: string }
const begun = ({ startTime, issueDate }: Entry) => startTime ?? issueDate ?? ''

for (const name of Object.keys(needed) as (keyof FileLists)[]) {
  const calls = entryCalls[name]
  const entries = (call: Call): Entry[] => ownFile(call)[name]

  get<Entry[]>(calls.list, (call) => page(entries(call), call.input).records)
  const keep = (call: Call) => {
    const list = entries(call)
    save(list, need(call.input, needed[name]), {})
    list.sort((a, b) => begun(b).localeCompare(begun(a)))
  }
  post(calls.save, keep)
  post(calls.update, keep)
  post(calls.remove, (call) => remove(entries(call), String(call.input.ids).split(',')))
}

get(UserCenter.jobintention02Detail, (call) => ownFile(call).intentionVO ?? null)
function saveIntention(call: Call) {
  const own = ownFile(call)
  const fields = {
    expectPost: '期望岗位',
    expectIndustry: '期望行业',
    expectSalary: '期望月薪',
    expectRegion: '期望地区',
  }
  const { id = newId() } = own.intentionVO ?? {}
  own.intentionVO = { ...need(call.input, fields), id }
}
post(UserCenter.jobintention02Save, saveIntention)
post(UserCenter.jobintention02Update, saveIntention)

/** A file in a list: a summary without contact data. */
export const fileRow = ({ certVOS, intentionVO, ...file }: TalentFile): ResumeRowVO => ({
  ...file,
  avatar: file.img,
  phone: undefined,
  qq: undefined,
  email: undefined,
  workYear: file.workAge ?? -1,
  expectPostName: intentionVO?.expectPostName,
  expectSalaryName: intentionVO?.expectSalaryName,
  certTypeName: certVOS[0]?.certTypeName,
  certs: certVOS.map(({ certTypeName }) => ({ certTypeName })),
})

get(UserCenter.resume02List, ({ world, input }) => {
  const { expectPost = '', certType = '', cityAreaCode, keyword = '', isNew } = input
  // Filters send the keys of all levels or only the last. The key of a group is the prefix of its posts' keys.
  const post = expectPost.split(',').findLast(Boolean) ?? ''
  const certificate: string[] = certType.split(',').filter(Boolean)
  const found = where(talentFiles(world), { region: cityAreaCode }).filter(
    ({ username = '', intentionVO, certVOS }) => {
      const { expectPost: wanted = '', expectPostName = '' } = intentionVO ?? {}
      return (
        (!post || wanted.split(',').some((key) => key.startsWith(post))) &&
        (!certificate.length ||
          certVOS.some(({ certType: held = '' }) => certificate.every((key) => held.split(',').includes(key)))) &&
        `${username} ${expectPostName}`.includes(keyword.trim())
      )
    },
  )
  return page(isNew ? found.toReversed() : found, input, fileRow)
})

interface SentCopy extends ResumeDeliveryVO {
  id: string
}
/** There is one copy of each seeded file: `seedId('copy 罗建国')`. */
export const sentCopies = records((world): SentCopy[] =>
  seedTalents(world).map((file) => ({ ...toDelivery(file), id: seedId(`copy ${file.username}`) })),
)

post(UserCenter.resume02LogSave, (call) => {
  const copy = { ...call.input, userId: signedIn(call).userId, id: newId() }
  sentCopies(call.world).push(copy)
  return copy.id
})
