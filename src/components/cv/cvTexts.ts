import type { FileLists, Resume02JobIntentionVO, Resume02VO } from '@/api/userCenter'
import { ageOf, workYears } from '@/utils/cv/cvDates'
import { changeSalary, maskedPhone } from '@/utils/filters'
import { rowsOf } from '@/utils/request'

/** What a CV tells of one thing. */
export interface CvEntry {
  name?: string
  /** Stands beside the name. */
  figure?: string
  note?: string
  /** A line of its own where the person edits the CV. */
  more?: string
  /** Beside the note: from when to when, or a place or day. */
  span?: (string | undefined)[]
  side?: string
  text?: string
}

export const cvWish = (wish: Resume02JobIntentionVO): CvEntry => ({
  name: wish.expectPostName,
  figure: changeSalary(wish.expectSalaryName),
  note: wish.expectIndustryName,
  side: wish.expectRegionName,
})

const entries: { [List in keyof FileLists]: (entry: FileLists[List][number]) => CvEntry } = {
  workExperienceVOS: (work) => ({
    name: work.companyName,
    note: work.takeOfficeName,
    span: [work.startTime, work.endTime],
    text: work.workContent,
  }),
  proAchievementVOS: (project) => ({
    name: project.proName,
    note: project.role,
    more: project.regionName,
    span: [project.startTime, project.endTime],
    text: project.proDescribe,
  }),
  experienceVOS: (school) => ({
    name: [school.schoolName, school.educationLevelName].filter(Boolean).join('·'),
    note: school.major,
    span: [school.startTime, school.endTime],
    text: school.schoolExperience,
  }),
  certVOS: (certificate) => ({
    name: certificate.certTypeName,
    more: certificate.certMajor,
    side: certificate.issueDate,
  }),
}

export const cvEntries = <List extends keyof FileLists>(file: Resume02VO, list: List) =>
  rowsOf<FileLists[List][number]>(file[list]).map(entries[list])

export interface CvHead {
  lines: (string | null | undefined)[][]
  /** Texts behind an icon. */
  marks: { icon: string; text?: string | null }[]
  /** A line tells the sex, not the picture. */
  bare?: boolean
}
interface CvWay {
  head: (file: Resume02VO) => CvHead
  order: (keyof FileLists)[]
  /** Before the texts. */
  labels?: Partial<Record<keyof FileLists, string>>
}

const none = '未知'
function ageText(birthday?: string) {
  const age = ageOf(birthday)
  return age === undefined ? none : `${age}岁`
}

/** How people show themselves, and how recruiters read what was sent to them. */
export const cvWays: Record<'seeker' | 'recruiter', CvWay> = {
  seeker: {
    head: (file) => ({
      lines: [
        [
          `${file.workAge || 0}年工作经验`,
          ageText(file.birthday),
          file.highestEducationLevelName,
          file.regionName || none,
        ],
      ],
      marks: [
        { icon: 'home/icon12', text: file.jobStatusName },
        { icon: 'home/icon13', text: maskedPhone(file.phone) },
      ],
    }),
    order: ['workExperienceVOS', 'proAchievementVOS', 'experienceVOS', 'certVOS'],
  },
  recruiter: {
    head: (file) => ({
      lines: [
        [
          file.sex === 1 ? '男' : '女',
          ageText(file.birthday),
          file.regionName || none,
          `${workYears(file.workExperienceVOS)}年工作经验`,
        ],
        [file.jobStatusName || none, file.workWayName || none],
      ],
      marks: [
        { icon: 'phone', text: file.phone || none },
        { icon: 'qq', text: file.qq || none },
        { icon: 'email', text: file.email || none },
      ],
      bare: true,
    }),
    order: ['workExperienceVOS', 'experienceVOS', 'proAchievementVOS', 'certVOS'],
    labels: { workExperienceVOS: '内容：', experienceVOS: '在校经历：', proAchievementVOS: '项目描述：' },
  },
}
