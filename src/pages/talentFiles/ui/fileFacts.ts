import type { FileLists, Resume02JobIntentionVO, Resume02VO } from '@/api/userCenter'
import { monthOf } from '@/utils/cv/cvDates'

type Text = string | null | undefined
/** A line with a label and a text, or with two of them. */
export type Fact = [label: string, text: Text, secondLabel?: string, secondText?: Text]

const optional = (label: string, text: Text): Fact[] => (text ? [[label, text]] : [])
const orUnknown = (text: Text) => text || '未知'

export const baseFacts = (file: Resume02VO): Fact[] => [
  ['性别：', file.sex === 1 ? '男' : '女', '出生日期：', orUnknown(file.birthday)],
  ['所在地区：', orUnknown(file.regionName)],
  ['状态：', orUnknown(file.jobStatusName)],
  ['求职类型：', orUnknown(file.workWayName)],
  ['联系电话：', orUnknown(file.phone)],
  ['QQ号：', orUnknown(file.qq)],
  ['电子邮件：', orUnknown(file.email)],
]

export const intentionFacts = (intention: Resume02JobIntentionVO): Fact[] => [
  ['期望岗位：', intention.expectPostName],
  ['期望行业：', intention.expectIndustryName],
  ['期望月薪：', intention.expectSalaryName],
  ['期望地区：', intention.expectRegionName],
]

export const entryFacts: { [List in keyof FileLists]: (entry: FileLists[List][number]) => Fact[] } = {
  workExperienceVOS: (work) => [
    ['公司名称：', work.companyName],
    ['担任岗位：', work.takeOfficeName],
    ['所在部门：', work.dept],
    ['在职时间：', `${work.startTime ?? ''}至${work.endTime ?? ''}`],
    ['工作内容：', work.workContent],
    ['业绩荣誉：', work.honor],
  ],
  experienceVOS: (school) => [
    ['学校名称：', school.schoolName],
    ['就读时间：', `${monthOf(school.startTime)}至${monthOf(school.endTime)}`],
    ['专业：', school.major],
    ['学历：', school.educationLevelName],
    ['在校经历：', school.schoolExperience],
  ],
  proAchievementVOS: (project) => [
    ['项目名称：', project.proName],
    ['项目地址：', project.regionName],
    ['担任角色：', project.role],
    ...optional(
      '项目时间：',
      (project.startTime || project.endTime) && `${orUnknown(project.startTime)}至${orUnknown(project.endTime)}`,
    ),
    ['项目描述：', project.proDescribe],
  ],
  certVOS: (certificate) => [
    ['证书类别：', certificate.certTypeName],
    ...optional('专业：', certificate.certMajor),
    ['有效年限：', orUnknown(certificate.certExpireName), '发证日期：', certificate.issueDate],
    ...optional('证书编号：', certificate.certNo),
  ],
}

/** Fields with links of pictures, and their labels. */
export const pictureFields = { img: '毕业证书：', eduCert: '学位证书：', annex: '' }
