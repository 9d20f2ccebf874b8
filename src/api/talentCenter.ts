import type { BannerVO } from './common.ts'
import type { CompanyVO } from './companyCenter.ts'
import { path } from './path.ts'
import type { BusinessChanceVO, PageVO, Stage } from './types.ts'
import type { ResumeRowVO, TalentArchiveVO } from './userCenter.ts'
import { WorkplaceShow, type CareerShowContentVO } from './workplaceShow.ts'

/** The state of the user's own post or notice, with the action that is possible in it. */
export interface OwnedStage extends Stage {
  message: string
  /** Shows `message` without a warning icon. */
  noWarning?: true
  /** The button's label. The button changes the state to `next`; without `next`, it opens the form. */
  action?: string
  next?: OnOff
}
/** 0 draft, 1 under review, 2 open, 3 rejected, 4 closed */
export type OnOff = 0 | 1 | 2 | 3 | 4

/** Publishing again needs no new review. Rejected posts cannot be edited. */
export const PostStatus: Record<OnOff, OwnedStage> = {
  0: { name: '未发布', mark: '', message: '职位未发布，请编辑职位信息。', noWarning: true, action: '编辑职位' },
  1: {
    name: '待审核',
    mark: 'wait',
    message: '职位已发布，平台将在24小时内审核职位信息，审核通过后立即上架招聘信息，请耐心等待！',
    action: '撤回发布',
    next: 0,
  },
  2: { name: '招聘中', mark: 'good', message: '职位招聘中!', action: '停止招聘', next: 4 },
  3: { name: '审核失败', mark: 'bad', message: '审核未通过，请检查!' },
  4: { name: '已关闭', mark: '', message: '职位已下架', action: '重新发布', next: 2 },
}

/** For rejected notices, the reason is appended to `message`. */
export const ReleaseInfoStatus: Record<OnOff, OwnedStage> = {
  0: { name: '未发布', mark: '', message: '招工信息未发布，请编辑招工信息。', noWarning: true, action: '编辑招工' },
  1: {
    name: '待审核',
    mark: 'wait',
    message: '招工信息已发布，平台将在24小时内审核招工信息，审核通过后立即上架招工信息，请耐心等待！',
    action: '撤回发布',
    next: 0,
  },
  2: { name: '招工中', mark: 'good', message: '招工中!', action: '停止招聘', next: 4 },
  3: { name: '审核失败', mark: 'bad', message: '招工信息已被拒，', noWarning: true, action: '编辑招工' },
  4: { name: '已关闭', mark: '', message: '已下架!', noWarning: true, action: '重新发布', next: 2 },
}

/** A job offer. Fields ending in `Value` are the labels of the keys next to them. */
export interface PostVO {
  id: string
  companyId?: string
  companyName?: string
  name?: string
  /** Keys of an entry in "jobs_class" and of its child, joined by "," */
  jobsClass?: string
  /** Their labels, joined by "/" */
  jobsClassValue?: string
  /** A key of `postWorkWays`. */
  workWay?: string
  salary?: string
  salaryValue?: string
  workingYears?: string
  workingYearsValue?: string
  education?: string
  educationValue?: string
  /** Like `jobsClass`, but in "talent_cert". */
  talentCert?: string
  talentCertValue?: string
  /** Labels of "welfare", joined by "," */
  welfare?: string
  welfareList?: string[]
  /** Province, city and district code, joined by "," */
  region?: string
  workProvince?: string
  workCity?: string
  workRegion?: string
  /** Their names, joined by "," */
  regionValue?: string
  address?: string
  /** Tasks and requirements. */
  introduction?: string
  otherRequirement?: string
  onOff: OnOff
  /** -1: nobody. */
  publishUserId?: string | number
  publishUserName?: string
  publishPhone?: string
  publishAvatar?: string
  createTime?: string
  updateTime?: string
  collected?: boolean
  /** The number of people wanted, and their title. */
  num?: number
  titleValue?: string
  /** A video about the work. */
  adVideo?: string
  /** The company's logo. */
  logo?: string
}
export const postWorkWays = { 1: '实习', 2: '全职', 3: '兼职' }

/** A notice that looks for workers of one trade. */
export interface ReleaseInfoVO {
  id?: string
  /** The notice's id in all requests. */
  orderNo?: string
  /** Keys below "sub_jobs_EN06" of "jobs_class", joined by "," */
  workType?: string
  /** Their labels; in the owner's record, JSON text of a list. */
  workTypeInfo?: string
  /** Only sent by forms: the labels of the selected key and region. */
  workTypeName?: string
  regionName?: string
  /** Province and city, or city and district. */
  provinceAreaCode?: string
  cityAreaCode?: string
  provinceInfo?: { name?: string } | null
  cityInfo?: { name?: string } | null
  detailsDescribe?: string
  updateTime?: string
  /** The publisher's user id, to chat with them. */
  createUser?: string
  /** The publisher's name, in lists. */
  account?: string
  koptUserVO?: { avatar?: string; realName?: string; name?: string; account?: string; phone?: string } | null
  onOff?: OnOff
  /** The reason for the rejection. */
  onOffRemarks?: string
}

export type InterviewStatus = 1 | 2 | 3 | 4

interface InterviewStage extends Stage {
  /** The title of the invitation's page. */
  head: string
  /** The entry in the progress log. */
  log: string
  companyLog?: string
  note?: string
  /** The applicant's buttons, with the state that each one leads to. */
  answers?: Record<string, InterviewStatus>
}
export const InterviewStatus: Record<InterviewStatus, InterviewStage> = {
  1: {
    name: '待回复',
    mark: 'wait',
    head: '待回复面试',
    log: '接受面试邀请',
    companyLog: '发出面试邀请',
    note: '待回复',
    answers: { 不适合: 4, 接受面试: 2 },
  },
  2: { name: '待面试', mark: 'good', head: '待面试', log: '接受面试', note: '待面试', answers: { 已面试: 3 } },
  3: { name: '已面试', mark: '', head: '已面试', log: '已面试' },
  4: { name: '已拒绝', mark: '', head: '已拒绝', log: '拒绝面试' },
}

/** An invitation in a list. Applicants see the company in it, companies the applicant. */
export interface InterviewRowVO {
  id: string
  status: InterviewStatus
  interviewTime?: string
  logo?: string
  /** The company's name. */
  name?: string
  postName?: string
  salaryValue?: string
  img?: string
  sex?: number
  username?: string
  workAge?: number
  highestEducationLevelName?: string
}

/** The invited person. */
export interface InvitedVO {
  username?: string
  img?: string
  sex?: number
  workAge?: number
  highestEducationLevelName?: string
  workWayName?: string
}
export interface InterviewVO {
  postVO?: (Partial<PostVO> & { interviewTime?: string; remarkText?: string }) | null
  companyVO?: (Pick<CompanyVO, 'name' | 'logo'> & { companyIndustryValue?: string }) | null
  resumeVO?: InvitedVO | null
  /** Newest first; the first entry is the current state. */
  logVOS?: { status: InterviewStatus; createTime?: string }[] | null
}

/** An interview invitation. The first eight fields describe the person, the next six are copied from the post. */
export interface InterviewInviteVO {
  resumeId?: string
  avatar?: string
  workAge?: number
  edu?: string
  workWayName?: string
  userName?: string
  sex?: number
  interviewId?: string
  companyId?: string
  postId?: string
  name?: string
  salaryValue?: string
  publishUserName?: string
  address?: string
  interviewTime?: string
  remarkText?: string
}

/** A CV that a company received. */
export interface ReceivedCVVO {
  id: string
  avatar?: string
  name?: string
  /** The company's decision; "候选人" and "不合适" are set by the user. */
  jobWantedStatusValue?: string
  regionValue?: string
  workYearsValue?: string
  jobStatusValue?: string
  postName?: string
  postId?: string
  time?: string
  /** The id of the sent copy of the talent file. */
  logFontPostId?: string
}

/** A CV that the user sent. `onOff` 1: the post can still be opened. */
export interface SentCVVO {
  id: string
  name?: string
  salaryValue?: string
  jobWantedStatusValue?: string
  regionValue?: string
  workYearsValue?: string
  educationValue?: string
  time?: string
  onOff?: number
  postId?: string
}

/** The types of favourites. Notices are identified by `orderNo`, the others by their id. */
export const CollectType = { post: 1, talent: 2, notice: 3 } as const
export type CollectType = (typeof CollectType)[keyof typeof CollectType]

export interface CollectionVO {
  collectType: CollectType
  parentId: string
  type: 'recruit' | 'hire' | 'talent'
  /** 2: taken down. */
  onOff?: number
  postVO?: { name?: string } | null
  infoVo?: { workTypeInfo?: string } | null
  cvVO?: { username?: string } | null
  salaryValue?: string
  phone?: string
  region?: string
  workYears?: string
  educationValue?: string
  target?: string
  updateTime?: string
}

/** A request to find staff for a company. */
export interface RecruitLeadVO extends Pick<BusinessChanceVO, 'name' | 'phone' | 'source'> {
  orgName: string
  occupation: string
}

/** The figures of an applicant: chats with companies, sent CVs, interviews, favourite posts. */
export interface SeekerCounts {
  gtNum?: number
  tdNum?: number
  msNum?: number
  scNum?: number
}
/** The figures of a company: chats, invitations, received CVs, favourite people, open posts and notices. */
export interface CompanyCounts {
  gtNum?: number
  msNum?: number
  sdNum?: number
  scNum?: number
  zwNum?: number
  zgNum?: number
}

/** A person in the old talent pool. */
export interface PoolPersonVO {
  userId: string
  avatar?: string
  name?: string
  sex?: number
  workYears?: number
  jobsClassValue?: string
  certificates?: { certTypeValue?: string }[] | null
  liveRegionValue?: string
  followed?: boolean
}

export const TalentCenter = {
  // Home, "我的" and the user's verified companies
  banner: path<BannerVO[]>('/api/qv-api/common/banner?platformTypeKey=1&seatType=banner04'),
  count: path<{ companyNum?: number; postNum?: number; personNum?: number }>('/api/qv-api/talent-center/count'),
  resumeStatistics: path<SeekerCounts>('/api/qv-api/talent-center/mine-resume'),
  companyStatistics: path<CompanyCounts>('/api/qv-api/talent-center/mine-company'),
  auditCompany: path<CompanyVO[]>('/api/qv-api/common/audit-company'),

  // Posts
  postList: path<PageVO<PostVO>>('/api/recruit-api/post/list'),
  getPositionDetile: path<PostVO>('/api/recruit-api/post/detail'),
  postSubmit: path<null>('/api/recruit-api/post/submit'),
  postManager: path<PageVO<PostVO>>('/api/recruit-api/post/mine-post'),
  changeReleasePostStatus: path<null>('/api/recruit-api/post/on-off'),
  companyPostList: path<PageVO<PostVO>>('/api/qv-api/talent-center/list'),
  getCompanyDetile: path<CompanyVO>('/api/org/company/detail'),

  // CVs, sent and received
  sendWantJob: path<null>('/api/qv-api/talent-center/send'),
  resumeGetList: path<PageVO<SentCVVO>>('/api/recruit-api/cv/send-list'),
  delResume: path<null>('/api/recruit-api/cv/cv-del'),
  revList: path<PageVO<ReceivedCVVO>>('/api/recruit-api/cv/rev-list'),
  contactPostWait: path<null>('/api/recruit-api/contact-post/wait'),
  contactPostRefuse: path<null>('/api/recruit-api/contact-post/refuse'),

  // The four tabs of applicants, and those of companies
  trenchPassage: path<PageVO<PostVO>>('/api/qv-api/talent-center/trench-passage'),
  sendLog: path<PageVO<PostVO>>('/api/qv-api/talent-center/send-log'),
  oralQuiz: path<PageVO<InterviewRowVO>>('/api/qv-api/talent-center/oral-quiz'),
  collectPost: path<PageVO<PostVO>>('/api/qv-api/talent-center/collect-post'),
  recruitTrenchPassage: path<PageVO<ResumeRowVO>>('/api/qv-api/talent-center/recruit-trench-passage'),
  recruitOralQuiz: path<PageVO<InterviewRowVO>>('/api/qv-api/talent-center/recruit-oral-quiz'),
  recruitGetResume: path<PageVO<ResumeRowVO>>('/api/qv-api/talent-center/recruit-get-resume'),
  recruitCollectResume: path<PageVO<ResumeRowVO>>('/api/qv-api/talent-center/recruit-collect-resume'),

  // Interviews
  selectPost: path<PostVO[]>('/api/qv-api/talent-center/select-post'),
  interviewPost: path<null>('/api/qv-api/talent-center/save'),
  interviewInfo: path<InterviewVO>('/api/qv-api/talent-center/info'),
  interviewLog: path<null>('/api/qv-api/talent-center/save-log'),

  // Labour notices
  getRecruitInfo: path<PageVO<ReleaseInfoVO>>('/api/recruit-api/releaseinfo/list'),
  getRecruitDetile: path<ReleaseInfoVO>('/api/recruit-api/releaseinfo/releaseInfo'),
  /** Unmasks the phone number of a notice for the signed-in user. */
  getRecruitPhone: path<null>('/api/recruit-api/contacthis/toViewPhone'),
  releaseinfoRelease: path<null>('/api/recruit-api/releaseinfo/release'),
  releaseManagerList: path<PageVO<ReleaseInfoVO>>('/api/recruit-api/releaseinfo/releaseManagerList'),
  releaseManagerInfo: path<ReleaseInfoVO>('/api/recruit-api/releaseinfo/releaseManagerInfo'),
  releaseManagerEdit: path<null>('/api/recruit-api/releaseinfo/releaseManagerEdit'),

  // People
  getList: path<PageVO<PoolPersonVO>>('/api/kopt-user/endpoint/talent-list'),
  getTalentDetail: path<TalentArchiveVO>('/api/recruit-api/cv/read'),
  myResume: path<TalentArchiveVO>('/api/recruit-api/cv/read'),
  lookAt: path<unknown>('/api/recruit-api/user/get-phone'),

  /** POST adds or removes a favourite, GET lists them. */
  collectManager: path<PageVO<CollectionVO>>('/api/api-user/collect/manager'),
  businessChance: path<null>('/api/desk/business_chance/add'),

  // The workplace show
  contentList: WorkplaceShow.myContentList,
  /** The posts that a user has commented on. */
  contentCommentList: path<PageVO<CareerShowContentVO>>('/api/career/show/content/list/mine/comment'),
  workShowFollow: WorkplaceShow.myFollowInfo,
  workShowFans: WorkplaceShow.myListFans,

  // Provided by the service but not used by the app
  resume02List: path('/api/api-user/resume02/list'),
  getPublicInfo: path('/api/base-api/dict-biz/dictionary-tree'),
  getType: path('/api/base-api/dict-biz/dictionary-tree'),
  areaCodesCitys: path('/api/projectapi/base/paramsregion/areaCodesCitys'),
  areaCodesProvince: path('/api/projectapi/base/paramsregion/areaCodesProvinces'),
  followSave: WorkplaceShow.followSave,
  viewResume: path('/api/recruit-api/cv/read'),
  minePost: path('/api/recruit-api/mine/post'),
  refreshReleasePostStatus: path('/api/recruit-api/post/flash'),
  postModify: path('/api/recruit-api/post/modify'),
  changeReleaseStatus: path('/api/recruit-api/releaseinfo/changeReleaseStatus'),
  refreshReleaseStatus: path('/api/recruit-api/releaseinfo/refreshReleaseStatus'),
  myContact: path('/api/recruit-api/mine/my-contact'),
  recommendList: path('/api/career/show/activityUserLog/list/recommend'),
  talentDetail: path('/api/career/show/talent/detail'),
  activityUserLog: path('/api/career/show/activityUserLog/list/new'),
}
