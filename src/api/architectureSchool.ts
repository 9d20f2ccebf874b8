import { LegalCenter } from './legalCenter.ts'
import { path } from './path.ts'
import { TalentCenter } from './talentCenter.ts'
import type { PageVO } from './types.ts'

export interface SchoolVO {
  id: string
  logo?: string
  title: string
  nature?: string
  /** The authority that the school belongs to. */
  subjection?: string
  address?: string
  h5WebUrl?: string
  h5InfoUrl?: string
}

/** The index is the `type` in requests. */
export const newsTypes = ['招生简章', '就业指导', '专业解读']
export interface SchoolNewsVO {
  title: string
  source?: string
  createTime?: string
  /** How often it was read. */
  hit?: number
  /** HTML. */
  content?: string
}

export interface PublicClassVO {
  id: string
  title: string
  covers?: string
  price?: number | string
  oldPrice?: number | string
  /** The current discount. */
  activity?: string
  companyName?: string
  lecturerName?: string
  /** HTML. */
  details?: string
}

/** The fields that both kinds of student profile have. */
export interface StudentVO {
  id?: string
  userId?: string
  avatar?: string
  name?: string
  /** 0 male, 1 female */
  gender?: number
  phone?: string
  /** 1: visible to others. */
  ynPublish?: 0 | 1
  /** Whether the signed-in user follows the student. */
  follow?: boolean
}

export const days = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'] as const
/** The days on which a student is free, for one part of the day. */
export type WeekRow = { time?: string } & { [day in (typeof days)[number]]?: boolean }

export interface PartTimeTalentVO extends StudentVO {
  school?: string
  major?: string
  /** In the form, an index in its list of years, which starts with "请选择"; other pages use their own list. */
  grade?: number
  /** Labels joined by "/", keys by "," */
  wantJob?: string
  wantJobArr?: string
  workRegion?: string
  workAddress?: string
  partHope?: string
  workTime?: WeekRow[]
}

export interface InternshipTalentVO extends StudentVO {
  /** A city's name and code. */
  liveAddress?: string
  liveRegion?: string
  birthday?: string
  /** Labels joined by "/", keys by "," */
  myPost?: string
  myPostKey?: string
  /** The industry that the student knows. */
  atPost?: string
  atPostKey?: string
  qq?: string
  weixin?: string
  introduce?: string
}

export interface InternshipEduVO {
  id?: string
  userId?: string
  school?: string
  major?: string
  education?: string
  educationKey?: string
  startTime?: string
  endTime?: string
}

const internship = '/api/api-school/internship'
const part = '/api/api-school/part'

export const ArchitectureSchool = {
  schoolList: path<PageVO<SchoolVO>>('/api/arch/school/list'),
  cmsList: path<PageVO<SchoolNewsVO>>('/api/api-school/cms/list'),
  publicclassList: path<PageVO<PublicClassVO>>('/api/archschool/api/publicclass/list'),
  publicclassDetail: path<PublicClassVO>('/api/archschool/api/publicclass/detail'),
  businessChanceAdd: TalentCenter.businessChance,
  mineInfo: LegalCenter.mine_info,

  partList: path<PageVO<PartTimeTalentVO>>(`${part}/list`),
  partDetail: path<PartTimeTalentVO>(`${part}/detail`),
  partSubmit: path<null>(`${part}/submit`),
  partFollow: path<null>(`${part}/follow`),
  internshipList: path<PageVO<InternshipTalentVO>>(`${internship}/list`),
  internshipDetail: path<InternshipTalentVO>(`${internship}/detail`),
  internshipSubmit: path<null>(`${internship}/submit`),
  internshipFollow: path<null>(`${internship}/follow`),
  eduList: path<PageVO<InternshipEduVO>>(`${internship}/edu/list`),
  eduSubmit: path<null>(`${internship}/edu/submit`),
  eduRemove: path<null>(`${internship}/edu/remove`),

  // Notices and posts are shared with recruitment.
  getRecruitInfo: TalentCenter.getRecruitInfo,
  getRecruitDetile: TalentCenter.getRecruitDetile,
  postList: TalentCenter.postList,

  // Provided by the service but not used by the app
  getRecruitPhone: TalentCenter.getRecruitPhone,
  collectManager: TalentCenter.collectManager,
  sendWantJob: path('/api/recruit-api/post/wanted'),
  teachList: path('/api/archschool/api/teach/list'),
  teachDetail: path('/api/archschool/api/teach/detail'),
  teachCollect: path('/api/archschool/api/teach/collect'),
}
