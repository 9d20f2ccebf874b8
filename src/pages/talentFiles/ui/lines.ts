import type { FileLists, Resume02JobIntentionVO, Resume02VO } from '@/api/userCenter'
import { monthOf } from '@/utils/cv/cvDates'

type Text = string | null | undefined
/** A label and what follows it; a second pair stands on the same line. */
export type Line = [label: string, text: Text, secondLabel?: string, secondText?: Text]

/** A line that stands there only when it has something to say. */
const known = (label: string, text: Text): Line[] => (text ? [[label, text]] : [])
const or = (text: Text, none = '未知') => text || none

export const baseLines = (file: Resume02VO): Line[] => [
  ['性别：', file.sex === 1 ? '男' : '女', '出生日期：', or(file.birthday)],
  ['所在地区：', or(file.regionName)],
  ['状态：', or(file.jobStatusName)],
  ['求职类型：', or(file.workWayName)],
  ['联系电话：', or(file.phone)],
  ['QQ号：', or(file.qq)],
  ['电子邮件：', or(file.email)],
]

export const intentionLines = (intention: Resume02JobIntentionVO): Line[] => [
  ['期望岗位：', intention.expectPostName],
  ['期望行业：', intention.expectIndustryName],
  ['期望月薪：', intention.expectSalaryName],
  ['期望地区：', intention.expectRegionName],
]

export const entryLines: { [List in keyof FileLists]: (entry: FileLists[List][number]) => Line[] } = {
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
    ...known(
      '项目时间：',
      (project.startTime || project.endTime) && `${or(project.startTime)}至${or(project.endTime)}`,
    ),
    ['项目描述：', project.proDescribe],
  ],
  certVOS: (certificate) => [
    ['证书类别：', certificate.certTypeName],
    ...known('专业：', certificate.certMajor),
    ['有效年限：', or(certificate.certExpireName), '发证日期：', certificate.issueDate],
    ...known('证书编号：', certificate.certNo),
  ],
}

/** Where entries keep links of pictures, and what stands over them. */
export const pictureFields = { img: '毕业证书：', eduCert: '学位证书：', annex: '' }
