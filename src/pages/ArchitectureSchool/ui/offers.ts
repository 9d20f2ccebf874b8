import { ArchitectureSchool, type InternshipTalentVO, type PartTimeTalentVO } from '@/api/architectureSchool'
import type { Path } from '@/api/path'
import type { PostVO, ReleaseInfoVO } from '@/api/talentCenter'
import type { PageVO } from '@/api/types'
import type { PageIn } from '@/platform/pages'
import { changeSalary } from '@/utils/filters'

/** A row of any of the four lists. */
export interface OfferRow {
  id?: string
  title?: string
  avatar?: string
  facts?: (string | undefined)[]
  text?: string
  /** Author and date, after the author's picture. */
  byline?: (string | undefined)[]
  authorAvatar?: string
}
interface Kind<T> {
  tab: '兼职' | '实习'
  name: string
  list: Path<PageVO<T>>
  query?: object
  /** The request's field for the selected city. */
  cityField: string
  hasJobFilter?: boolean
  details: PageIn<'pages/ArchitectureSchool/partTimePractice/details'>
  toRow: (record: T) => OfferRow
}

/** Undefined when unknown. */
const sexName = (gender?: number) => [undefined, '男性', '女性'][(gender ?? -1) + 1]
/** Numbered from 1. */
export const grades = ['不限', '大一', '大二', '大三', '大四', '大五', '研一', '研二', '在读博士']
export const gradeName = (grade = 0) => grades[grade - 1]
export const dayOf = (time?: string) => time?.slice(0, -9)
/** "贵州 贵阳市", for example. Notices without a province are from 贵州. */
export function siteOf({ provinceAreaCode, provinceInfo, cityInfo }: ReleaseInfoVO) {
  const province = /^(52|$)/.test(provinceAreaCode ?? '') ? '贵州' : provinceInfo?.name
  return cityInfo?.name && `${province ?? ''} ${cityInfo.name}`
}

const noPhoto = '/static/ArchitectureSchool/default_head2.png'

const partTimePosts: Kind<ReleaseInfoVO> = {
  tab: '兼职',
  name: '兼职岗位',
  list: ArchitectureSchool.getRecruitInfo,
  cityField: 'cityAreaCode',
  hasJobFilter: true,
  details: 'partTimeDetails',
  toRow: (notice) => ({
    id: notice.orderNo,
    title: notice.workTypeInfo,
    facts: [siteOf(notice)],
    text: notice.detailsDescribe,
    byline: [notice.account, dayOf(notice.updateTime)],
    authorAvatar: notice.koptUserVO?.avatar,
  }),
}
const partTimePeople: Kind<PartTimeTalentVO> = {
  tab: '兼职',
  name: '兼职人才',
  list: ArchitectureSchool.partList,
  cityField: 'workRegion',
  details: 'partTimeTalentsDetails',
  toRow: ({ id, name, avatar, gender, grade, workAddress, partHope }) => ({
    id,
    title: name,
    avatar: avatar || noPhoto,
    facts: [sexName(gender), gradeName(grade), workAddress],
    text: partHope,
  }),
}
const internships: Kind<PostVO> = {
  tab: '实习',
  name: '实习岗位',
  list: ArchitectureSchool.postList,
  query: { workWay: 1 },
  cityField: 'region',
  hasJobFilter: true,
  details: 'practiceDetails',
  toRow: ({ id, name, salaryValue, workingYearsValue, educationValue, companyName, regionValue }) => ({
    id,
    title: name,
    facts: [changeSalary(salaryValue, { each: true }), workingYearsValue, educationValue],
    byline: [companyName, regionValue?.split(',')[1]],
  }),
}
const interns: Kind<InternshipTalentVO> = {
  tab: '实习',
  name: '实习人才',
  list: ArchitectureSchool.internshipList,
  cityField: 'liveRegion',
  details: 'practiceTalentsDetails',
  toRow: ({ id, name, avatar, liveAddress, myPost }) => ({
    id,
    title: name,
    avatar: avatar || noPhoto,
    facts: [liveAddress],
    text: `期望职位：${myPost ?? ''}`,
  }),
}
/** The records differ, but only each list's own functions read them. */
export const offers = [partTimePosts, partTimePeople, internships, interns] as Kind<object>[]
