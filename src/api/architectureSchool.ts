import { LegalCenter } from './legalCenter.ts'
import { path } from './path.ts'
import { TalentCenter } from './talentCenter.ts'
import type { PageVO } from './types.ts'

export interface SchoolVO {
  id: string
  logo?: string
  title: string
  nature?: string
  /** The body that it belongs to. */
  subjection?: string
  address?: string
  h5WebUrl?: string
  h5InfoUrl?: string
}

/** Their places are the `type` that the service is asked for. */
export const newsTypes = ['招生简章', '就业指导', '专业解读']
export interface SchoolNewsVO {
  title: string
  source?: string
  createTime?: string
  /** How often it was read. */
  hit?: number
  /** Markup. */
  content?: string
}

export interface PublicClassVO {
  id: string
  title: string
  covers?: string
  price?: number | string
  oldPrice?: number | string
  /** What one saves at present. */
  activity?: string
  companyName?: string
  lecturerName?: string
  /** Markup. */
  details?: string
}

/** What a student tells of themselves; both kinds begin so. */
interface StudentVO {
  id?: string
  userId?: string
  avatar?: string
  name?: string
  /** 0 male, 1 female */
  gender?: number
  phone?: string
  /** 1: others find it. */
  ynPublish?: 0 | 1
}

export const days = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'] as const
/** When a student is free in one part of the day. */
export type WeekRow = { time?: string } & { [day in (typeof days)[number]]?: boolean }

export interface PartTimeTalentVO extends StudentVO {
  school?: string
  major?: string
  /** Its place among the years of the form, which begin with "请选择"; lists read it among their own. */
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
  /** The industry that one is good at. */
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
  internshipList: path<PageVO<InternshipTalentVO>>(`${internship}/list`),
  internshipDetail: path<InternshipTalentVO>(`${internship}/detail`),
  internshipSubmit: path<null>(`${internship}/submit`),
  eduList: path<PageVO<InternshipEduVO>>(`${internship}/edu/list`),
  eduSubmit: path<null>(`${internship}/edu/submit`),
  eduRemove: path<null>(`${internship}/edu/remove`),

  // Notices and posts are the recruitment's own.
  getRecruitInfo: TalentCenter.getRecruitInfo,
  getRecruitDetile: TalentCenter.getRecruitDetile,
  postList: TalentCenter.postList,

  // Offered by the service, and not in use
  getRecruitPhone: TalentCenter.getRecruitPhone,
  collectManager: TalentCenter.collectManager,
  partFollow: path(`${part}/follow`),
  internshipFollow: path(`${internship}/follow`),
  teachList: path('/api/archschool/api/teach/list'),
  teachDetail: path('/api/archschool/api/teach/detail'),
  teachCollect: path('/api/archschool/api/teach/collect'),
}
