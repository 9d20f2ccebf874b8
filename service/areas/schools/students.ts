// Students who look for part-time jobs and internships. Each has one profile of either kind, published or not.
import {
  ArchitectureSchool,
  days,
  type InternshipEduVO,
  type InternshipTalentVO,
  type PartTimeTalentVO,
} from '../../../src/api/architectureSchool.ts'
import type { Path } from '../../../src/api/path.ts'
import type { PageVO } from '../../../src/api/types.ts'
import { caller, marks, own, signedIn } from '../../accounts.ts'
import {
  get,
  need,
  one,
  page,
  post,
  records,
  remove,
  save,
  seedId,
  seedText,
  table,
  thisYear,
  where,
  type Call,
  type World,
} from '../../kit.ts'
import { dictKeys, dictLabels } from '../common/dictionaries.ts'
import { regionNames } from '../common/regions.ts'

// Columns: name, face, sex, school, major, year, wanted job, city, what they say.
const lines = table(seedText('students'))
const student = (name: string, face = '', gender = '', i: number) => ({
  userId: seedId(name),
  name,
  avatar: `/static/seed/face-${face}.jpg`,
  gender: Number(gender),
  phone: `1370851${4_100 + i * 37}`,
  ynPublish: 1 as const,
})
const labels = (keys = '') => dictLabels('jobs_class', keys).replaceAll(',', '/')

const profiles = records(() =>
  lines.map(([name = '', face, sex, school, major, grade, job = '', city = '', partHope], i): PartTimeTalentVO => {
    const wantJobArr = dictKeys('jobs_class', job)
    const free = (from: number) => Object.fromEntries(days.map((day, n) => [day, (n + i) % 3 === 0 || n >= from]))
    return {
      ...student(name, face, sex, i),
      id: seedId(`part-time ${i}`),
      school,
      major,
      grade: Number(grade),
      wantJob: labels(wantJobArr),
      wantJobArr,
      workRegion: city,
      workAddress: regionNames(city),
      partHope,
      workTime: ['上午', '下午', '晚上'].map((time, n) => ({ time, ...free(5 - n) })),
    }
  }),
)
const resumes = records(() =>
  lines.map(([name = '', face, sex, , , , job = '', city = '', introduce], i): InternshipTalentVO => {
    const myPostKey = dictKeys('jobs_class', job)
    return {
      ...student(name, face, sex, i),
      id: seedId(`internship ${i}`),
      liveRegion: city,
      liveAddress: regionNames(city),
      birthday: `${thisYear - 21 - (i % 3)}-0${1 + (i % 9)}-1${i % 9}`,
      myPost: labels(myPostKey),
      myPostKey,
      atPost: dictLabels('company_industry', '1'),
      atPostKey: '1',
      qq: `20${i}4${i}881`,
      weixin: `build_${i + 1}`,
      introduce,
    }
  }),
)
const educations = records(() =>
  lines.map(([name = '', , , school, major], i): InternshipEduVO => ({
    id: seedId(`student education ${i}`),
    userId: seedId(name),
    school,
    major,
    education: '本科',
    educationKey: dictKeys('education', '本科'),
    startTime: `${thisYear - 3}-09-01`,
  })),
)

interface Profile {
  id?: string
  userId?: string
  ynPublish?: 0 | 1
}
const followed = marks()
/** The paths for one kind of profile. Users see their own profile, by their user id, even before it is published. */
function answerProfiles<T extends Profile>(
  list: Path<PageVO<T>>,
  detail: Path<T>,
  submit: Path<null>,
  follow: Path<null>,
  rowsOf: (world: World) => T[],
  asked: (input: Call['input']) => { [field in keyof T]?: unknown },
) {
  const visible = (call: Call) =>
    rowsOf(call.world)
      .filter(({ ynPublish, userId }) => ynPublish === 1 || userId === caller(call)?.userId)
      .map((profile): T => ({ ...profile, follow: followed.has(call, profile.id!) }))
  get<PageVO<T>>(list, (call) => page(where(visible(call), asked(call.input)), call.input))
  const find = (call: Call) => one(visible(call), call.input.id, '该信息已下架')
  get<T>(detail, find)
  post<null>(follow, (call) => followed.toggle(call, find(call).id!))
  post<null>(submit, (call) => {
    const { userId } = signedIn(call)
    save<Profile>(rowsOf(call.world), need(call.input, { name: '姓名' }), { userId })
  })
}
answerProfiles<PartTimeTalentVO>(
  ArchitectureSchool.partList,
  ArchitectureSchool.partDetail,
  ArchitectureSchool.partSubmit,
  ArchitectureSchool.partFollow,
  profiles,
  ({ userId, workType, workRegion }) => ({ userId, wantJobArr: workType, workRegion }),
)
answerProfiles<InternshipTalentVO>(
  ArchitectureSchool.internshipList,
  ArchitectureSchool.internshipDetail,
  ArchitectureSchool.internshipSubmit,
  ArchitectureSchool.internshipFollow,
  resumes,
  ({ userId, workType, liveRegion }) => ({ userId, myPostKey: workType, liveRegion }),
)

get(ArchitectureSchool.eduList, ({ world, input }) => page(where(educations(world), { userId: input.userId }), input))
post(ArchitectureSchool.eduSubmit, (call) => {
  const { userId } = signedIn(call)
  save(educations(call.world), need(call.input, { school: '学校名称', major: '专业' }), { userId })
})
post(ArchitectureSchool.eduRemove, (call) => {
  remove(educations(call.world), call.input.ids, own(call, educations(call.world)))
})
