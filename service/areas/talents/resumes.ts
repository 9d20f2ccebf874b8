// The older resume, which every user has besides the talent file.
import { $api } from '../../../src/api/global.ts'
import { CollectType } from '../../../src/api/talentCenter.ts'
import { UserCenter, type ArchiveFileVO, type TalentArchiveVO, type WantedVO } from '../../../src/api/userCenter.ts'
import { personOf, signedIn } from '../../accounts.ts'
import { get, need, newId, post, records, Refusal, remove, save, thisYear, type Call, type World } from '../../kit.ts'
import type { TalentFile } from '../../seeds/talents.ts'
import { dictKeys, dictLabels } from '../common/dictionaries.ts'
import { regionNames } from '../common/regions.ts'
import { isCollected } from '../recruitment/collected.ts'
import { fileOfUser } from './files.ts'

const resumes = records(() => new Map<string, TalentArchiveVO>())

/** The part of the resume that is copied from the talent file when it is first requested. */
const archived = (file: TalentFile): ArchiveFileVO => ({
  avatar: file.img,
  realName: file.username,
  sexName: file.sex === 1 ? '男' : '女',
  age: thisYear - Number(file.birthday?.slice(0, 4)),
  liveRegionValue: regionNames(file.region),
  workYearsValue: `${file.workAge ?? 0}年`,
  educationValue: file.highestEducationLevelName,
  jobsClassValue: file.intentionVO?.expectPostName,
  goodAtIndustryValue: file.intentionVO?.expectIndustryName,
  phone: file.phone,
  qq: file.qq,
  introduce: file.goodAtText,
  adVideo: file.video,
  works: file.workExperienceVOS.map(({ startTime, endTime, companyName, takeOfficeName }) => ({
    startTime,
    endTime,
    companyName,
    companyTypeValue: '施工总承包',
    jobsClassKeyValue: takeOfficeName,
  })),
  projects: file.proAchievementVOS.map(({ proName, regionName, startTime, endTime, proDescribe }, i) => ({
    name: proName,
    regionName,
    startTime,
    endTime,
    introduce: proDescribe,
    annex: i ? '' : '/static/seed/work-estate.jpg,/static/seed/work-site.jpg',
  })),
  certificates: file.certVOS.map(({ certTypeName, certNo, issueDate, certExpireName }) => ({
    certTypeValue: certTypeName,
    certNo,
    issueDate,
    certExpireValue: certExpireName,
    issueOrg: '贵州省住房和城乡建设厅',
  })),
  educations: file.experienceVOS.map(({ schoolName, startTime, endTime, major, educationLevelName, img }) => ({
    school: schoolName,
    startTime,
    endTime,
    major,
    educationValue: educationLevelName,
    annex: img,
  })),
})

const wish = ({ intentionVO, region }: TalentFile): WantedVO[] => {
  if (!intentionVO) return []
  const [post] = intentionVO.expectPostName?.split(',') ?? []
  const { expectSalary: salary } = intentionVO
  return [{ id: newId(), companyType: '1', salary, jobsClass: dictKeys('jobs_class', post ?? ''), region }]
}

function resumeOf(world: World, userId: string): TalentArchiveVO {
  const known = resumes(world).get(userId)
  if (known) return known
  const file = fileOfUser(world, userId)
  const person = personOf(world, userId)
  if (!file && !person) throw new Refusal('简历不存在')
  const resume: TalentArchiveVO = {
    // Favourites refer to a person by this id, from the file as well as from the resume.
    id: file?.id ?? newId(),
    userId,
    avatar: file?.img ?? person?.avatar,
    name: file?.username ?? person?.name,
    phone: file?.phone ?? person?.phone,
    jobStatus: file?.jobStatus,
    introduce: file?.goodAtText,
    adVideo: file?.video,
    annex: file?.intentionVO && '/api/files/documents/labour-contract.docx',
    annexIntroduce: file?.intentionVO && `${file.username}个人简历与项目业绩证明.docx`,
    isBaseInfo: file?.id ? 1 : 0,
    wantedList: file ? wish(file) : [],
    userFileVo: file?.id ? archived(file) : undefined,
  }
  resumes(world).set(userId, resume)
  return resume
}
const ownResume = (call: Call) => resumeOf(call.world, signedIn(call).userId)

const labelled = (wanted: WantedVO): WantedVO => ({
  ...wanted,
  companyTypeValue: dictLabels('company_type', wanted.companyType),
  salaryValue: dictLabels('salary', wanted.salary),
  jobsClassValue: dictLabels('jobs_class', wanted.jobsClass, '/') || '不限',
  regionValue: regionNames(wanted.region, '-'),
})

get($api.cvRead, (call) => {
  const { userId } = call.input
  const resume = userId ? resumeOf(call.world, userId) : ownResume(call)
  const collected = isCollected(call, CollectType.talent, resume.id)
  return { ...resume, collected, wantedList: resume.wantedList?.map(labelled) }
})

/** Ignores the job wishes, which have their own calls. */
post($api.cvModify, (call) => {
  const own = ownResume(call)
  const { id, userId, wantedList } = own
  Object.assign(own, call.input, { id, userId, wantedList })
})

const needed = { companyType: '企业类别', salary: '期望月薪', jobsClass: '求职岗位', region: '期望工作地址' }
const keep = (call: Call) => void save(ownResume(call).wantedList!, need(call.input, needed), {})
post(UserCenter.wantedSave, keep)
post(UserCenter.wantedUpdate, keep)
post(UserCenter.wantedRemove, (call) => remove(ownResume(call).wantedList!, call.input.id))
