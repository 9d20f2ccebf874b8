import type { FileLists, Resume02JobIntentionVO, Resume02VO } from '@/api/userCenter'
import { ageOf, workYears } from '@/utils/cv/cvDates'
import { changeSalary, maskedPhone } from '@/utils/filters'
import { rowsOf } from '@/utils/request'

/** A job, school, project … in a CV. */
export interface CvEntry {
  name?: string
  /** To the right of the name, such as the salary. */
  figure?: string
  note?: string
  /** Only shown to the owner. */
  details?: string
  /** Start and end, to the right of the note. */
  span?: (string | undefined)[]
  /** A place or date, shown if there is no `span`. */
  side?: string
  text?: string
}

export const cvIntention = (intention: Resume02JobIntentionVO): CvEntry => ({
  name: intention.expectPostName,
  figure: changeSalary(intention.expectSalaryName),
  note: intention.expectIndustryName,
  side: intention.expectRegionName,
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
    details: project.regionName,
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
    details: certificate.certMajor,
    side: certificate.issueDate,
  }),
}

export const cvEntries = <List extends keyof FileLists>(file: Resume02VO, list: List) =>
  rowsOf<FileLists[List][number]>(file[list]).map(entries[list])

export interface CvHead {
  lines: (string | null | undefined)[][]
  /** Texts with an icon. A tap calls the `phone`. */
  contacts: { icon: string; text?: string | null; phone?: string }[]
  showSex?: boolean
}
interface CvLayout {
  head: (file: Resume02VO) => CvHead
  order: (keyof FileLists)[]
  /** Labels in front of the texts. */
  labels?: Partial<Record<keyof FileLists, string>>
}

const unknown = '未知'
function ageText(birthday?: string) {
  const age = ageOf(birthday)
  return age === undefined ? unknown : `${age}岁`
}

/** A CV as its owner and as recruiters see it. */
export const cvLayouts: Record<'seeker' | 'recruiter', CvLayout> = {
  seeker: {
    head: (file) => ({
      lines: [
        [
          `${file.workAge || 0}年工作经验`,
          ageText(file.birthday),
          file.highestEducationLevelName,
          file.regionName || unknown,
        ],
      ],
      contacts: [
        { icon: 'home/icon12', text: file.jobStatusName },
        { icon: 'home/icon13', text: maskedPhone(file.phone) },
      ],
      showSex: true,
    }),
    order: ['workExperienceVOS', 'proAchievementVOS', 'experienceVOS', 'certVOS'],
  },
  recruiter: {
    head: (file) => ({
      lines: [
        [
          file.sex === 1 ? '男' : '女',
          ageText(file.birthday),
          file.regionName || unknown,
          `${workYears(file.workExperienceVOS)}年工作经验`,
        ],
        [file.jobStatusName || unknown, file.workWayName || unknown],
      ],
      contacts: [
        { icon: 'phone', text: file.phone || unknown, phone: file.phone },
        { icon: 'qq', text: file.qq || unknown },
        { icon: 'email', text: file.email || unknown },
      ],
    }),
    order: ['workExperienceVOS', 'experienceVOS', 'proAchievementVOS', 'certVOS'],
    labels: { workExperienceVOS: '内容：', experienceVOS: '在校经历：', proAchievementVOS: '项目描述：' },
  },
}
