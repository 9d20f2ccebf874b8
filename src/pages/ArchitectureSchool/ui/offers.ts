import { ArchitectureSchool, type InternshipTalentVO, type PartTimeTalentVO } from '@/api/architectureSchool'
import type { Path } from '@/api/path'
import type { PostVO, ReleaseInfoVO } from '@/api/talentCenter'
import type { PageVO } from '@/api/types'
import type { PageIn } from '@/platform/pages'
import { changeSalary } from '@/utils/filters'

/** How a record reads in its list. */
export interface OfferRow {
  id?: string
  title?: string
  avatar?: string
  /** A line of facts below the title. */
  facts?: (string | undefined)[]
  text?: string
  /** Who wrote it, and when, beside their picture. */
  by?: (string | undefined)[]
  face?: string
}
interface Kind<T> {
  tab: '兼职' | '实习'
  name: string
  list: Path<PageVO<T>>
  /** The field that takes the chosen city. */
  city: string
  /** They are chosen by their job, too. */
  byJob?: boolean
  details: PageIn<'pages/ArchitectureSchool/partTimePractice/details'>
  shown: (record: T) => OfferRow
}

/** Who gave no sex has none. */
const sexName = (gender?: number) => [undefined, '男性', '女性'][(gender ?? -1) + 1]
/** The years of study, from 1 on. */
export const grades = ['不限', '大一', '大二', '大三', '大四', '大五', '研一', '研二', '在读博士']
export const gradeName = (grade = 0) => grades[grade - 1]
export const dayOf = (time?: string) => time?.slice(0, -9)
/** Where a notice seeks people: "贵州 贵阳市", or in another province by that one's name. */
export function siteOf({ provinceAreaCode, provinceInfo, cityInfo }: ReleaseInfoVO) {
  const province = /^(52|$)/.test(provinceAreaCode ?? '') ? '贵州' : provinceInfo?.name
  return cityInfo?.name && `${province ?? ''} ${cityInfo.name}`
}

const partTimePosts: Kind<ReleaseInfoVO> = {
  tab: '兼职',
  name: '兼职岗位',
  list: ArchitectureSchool.getRecruitInfo,
  city: 'cityAreaCode',
  byJob: true,
  details: 'partTimeDetails',
  shown: (notice) => ({
    id: notice.orderNo,
    title: notice.workTypeInfo,
    facts: [siteOf(notice)],
    text: notice.detailsDescribe,
    by: [notice.account, dayOf(notice.updateTime)],
    face: notice.koptUserVO?.avatar,
  }),
}
const partTimePeople: Kind<PartTimeTalentVO> = {
  tab: '兼职',
  name: '兼职人才',
  list: ArchitectureSchool.partList,
  city: 'workRegion',
  details: 'partTimeTalentsDetails',
  shown: ({ id, name, avatar, gender, grade, workAddress, partHope }) => ({
    id,
    title: name,
    avatar,
    facts: [sexName(gender), gradeName(grade), workAddress],
    text: partHope,
  }),
}
const internships: Kind<PostVO> = {
  tab: '实习',
  name: '实习岗位',
  list: ArchitectureSchool.postList,
  city: 'region',
  byJob: true,
  details: 'practiceDetails',
  shown: ({ id, name, salaryValue, workingYearsValue, educationValue, companyName, regionValue }) => ({
    id,
    title: name,
    facts: [changeSalary(salaryValue, { each: true }), workingYearsValue, educationValue],
    by: [companyName, regionValue?.split(',')[1]],
  }),
}
const interns: Kind<InternshipTalentVO> = {
  tab: '实习',
  name: '实习人才',
  list: ArchitectureSchool.internshipList,
  city: 'liveRegion',
  details: 'practiceTalentsDetails',
  shown: ({ id, name, avatar, liveAddress, myPost }) => ({
    id,
    title: name,
    avatar,
    facts: [liveAddress],
    text: `期望职位：${myPost ?? ''}`,
  }),
}
/** Each of the four asks for records of its own, which it alone reads. */
export const offers = [partTimePosts, partTimePeople, internships, interns] as Kind<object>[]
