import type { BannerVO } from './common.ts'
import type { CompanyVO } from './companyCenter.ts'
import { path } from './path.ts'
import type { BusinessChanceVO, PageVO, Stage } from './types.ts'
import type { ResumeRowVO, TalentArchiveVO } from './userCenter.ts'
import { WorkplaceShow, type CareerShowContentVO } from './workplaceShow.ts'

/** How a post or notice stands, what its owner reads there, and the one step that he can take. */
export interface OwnedStage extends Stage {
  told: string
  /** It is told without a warning sign. */
  calm?: true
  /** The button. It leads to the state `next`; without one it opens the form. */
  step?: string
  next?: OnOff
}
/** 0 kept for later, 1 with the staff, 2 open, 3 refused, 4 closed. */
export type OnOff = 0 | 1 | 2 | 3 | 4

/** To publish again needs no new review, and a refused post cannot be edited. */
export const PostStatus: Record<OnOff, OwnedStage> = {
  0: { name: '未发布', mark: '', told: '职位未发布，请编辑职位信息。', calm: true, step: '编辑职位' },
  1: {
    name: '待审核',
    mark: 'wait',
    told: '职位已发布，平台将在24小时内审核职位信息，审核通过后立即上架招聘信息，请耐心等待！',
    step: '撤回发布',
    next: 0,
  },
  2: { name: '招聘中', mark: 'good', told: '职位招聘中!', step: '停止招聘', next: 4 },
  3: { name: '审核失败', mark: 'bad', told: '审核未通过，请检查!' },
  4: { name: '已关闭', mark: '', told: '职位已下架', step: '重新发布', next: 2 },
}

/** The staff's reason follows what is told of a refused notice. */
export const ReleaseInfoStatus: Record<OnOff, OwnedStage> = {
  0: { name: '未发布', mark: '', told: '招工信息未发布，请编辑招工信息。', calm: true, step: '编辑招工' },
  1: {
    name: '待审核',
    mark: 'wait',
    told: '招工信息已发布，平台将在24小时内审核招工信息，审核通过后立即上架招工信息，请耐心等待！',
    step: '撤回发布',
    next: 0,
  },
  2: { name: '招工中', mark: 'good', told: '招工中!', step: '停止招聘', next: 4 },
  3: { name: '审核失败', mark: 'bad', told: '招工信息已被拒，', calm: true, step: '编辑招工' },
  4: { name: '已关闭', mark: '', told: '已下架!', calm: true, step: '重新发布', next: 2 },
}

/** A company's vacancy. Fields ending in `Value` are the service's labels of the keys beside them. */
export interface PostVO {
  id: string
  companyId?: string
  companyName?: string
  name?: string
  /** Keys of a node of "jobs_class" and of one below it, joined by "," */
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
  /** As `jobsClass`, of "talent_cert". */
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
  /** What there is to do, and what is asked for. */
  introduction?: string
  otherRequirement?: string
  onOff: OnOff
  /** -1 stands for nobody. */
  publishUserId?: string | number
  publishUserName?: string
  publishPhone?: string
  publishAvatar?: string
  createTime?: string
  updateTime?: string
  collected?: boolean
  /** How many people are wanted, and with which title. */
  num?: number
  titleValue?: string
  /** A video about the work. */
  adVideo?: string
  /** The company's. */
  logo?: string
}
export const postWorkWays = { 1: '实习', 2: '全职', 3: '兼职' }

/** A notice that seeks workers of one trade for a site. */
export interface ReleaseInfoVO {
  id?: string
  /** Names the notice in every call. */
  orderNo?: string
  /** Keys below "sub_jobs_EN06" of "jobs_class", joined by "," */
  workType?: string
  /** Their labels; in the owner's record as JSON text of a list. */
  workTypeInfo?: string
  /** The label of the chosen key, and the names of the region, as forms send them along. */
  workTypeName?: string
  regionName?: string
  /** A province and its city, or a city and its district. */
  provinceAreaCode?: string
  cityAreaCode?: string
  provinceInfo?: { name?: string } | null
  cityInfo?: { name?: string } | null
  detailsDescribe?: string
  updateTime?: string
  /** The publisher, to whom one can write. */
  createUser?: string
  /** The publisher's name in lists. */
  account?: string
  koptUserVO?: { avatar?: string; realName?: string; name?: string; account?: string; phone?: string } | null
  onOff?: OnOff
  /** Why the staff refused it. */
  onOffRemarks?: string
}

export type InterviewStatus = 1 | 2 | 3 | 4

interface InterviewStage extends Stage {
  /** Over the invitation's own page. */
  head: string
  /** In its progress: what was done, or what the company did; and what that waits for. */
  log: string
  companyLog?: string
  note?: string
  /** The seeker's buttons, and where they lead. */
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

/** An invitation in a list: seekers see the company in it, companies the person. */
export interface InterviewRowVO {
  id: string
  status: InterviewStatus
  interviewTime?: string
  logo?: string
  /** The company's. */
  name?: string
  postName?: string
  salaryValue?: string
  img?: string
  sex?: number
  username?: string
  workAge?: number
  highestEducationLevelName?: string
}

/** Who is invited. */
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
  /** Newest first: that one is the current state. */
  logVOS?: { status: InterviewStatus; createTime?: string }[] | null
}

/** What invites a person. The first eight fields say whom, the next six are the chosen post's. */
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
  /** The company's mark; "候选人" and "不合适" are set by hand. */
  jobWantedStatusValue?: string
  regionValue?: string
  workYearsValue?: string
  jobStatusValue?: string
  postName?: string
  postId?: string
  time?: string
  /** The file as it was on that day. */
  logFontPostId?: string
}

/** A CV that a seeker sent. `onOff` 1: the post can still be opened. */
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

/** What can be collected here: posts by their id, talent files by theirs, notices by their number. */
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

/** Someone for whom the staff should find people. */
export interface RecruitLeadVO extends Pick<BusinessChanceVO, 'name' | 'phone' | 'source'> {
  orgName: string
  occupation: string
}

/** What a seeker has to show: companies talked to, CVs sent, interviews, and posts collected. */
export interface SeekerCounts {
  gtNum?: number
  tdNum?: number
  msNum?: number
  scNum?: number
}
/** The same of a company: people, invitations, CVs received, people collected; and its open posts and notices. */
export interface CompanyCounts {
  gtNum?: number
  msNum?: number
  sdNum?: number
  scNum?: number
  zwNum?: number
  zgNum?: number
}

/** A person in the older talent pool. */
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
  // Home, "我的" and the companies in whose name the user may recruit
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

  // What a seeker has done, and what a company has: the four tabs of either side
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
  /** Shows the caller the whole number of who wrote a notice. */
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

  /** A POST collects or drops, a GET lists. */
  collectManager: path<PageVO<CollectionVO>>('/api/api-user/collect/manager'),
  businessChance: path<null>('/api/desk/business_chance/add'),

  // The workplace show
  contentList: WorkplaceShow.myContentList,
  /** What someone has commented on. */
  contentCommentList: path<PageVO<CareerShowContentVO>>('/api/career/show/content/list/mine/comment'),
  workShowFollow: WorkplaceShow.myFollowInfo,
  workShowFans: WorkplaceShow.myListFans,

  // Offered by the service, and not in use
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
