import { path } from './path.ts'
import type { PageVO } from './types.ts'

/** The index is the key. */
export const jobStatuses = ['在职-有机会考虑', '在职-短期可到岗', '离职-随时到岗', '离职-短期可到岗', '在职-暂不考虑']
export const workWays = ['全职', '实习', '兼职', '均可']

/** A talent file (CV). Fields ending in `Name` are the labels of the codes next to them. */
export interface Resume02VO extends FileBase, Partial<FileLists> {
  intentionVO?: Resume02JobIntentionVO
}

/** The base information. */
export interface FileBase {
  /** Missing until the base information has been saved. */
  id?: string
  userId?: string
  /** The link of a photo. */
  img?: string
  username?: string
  /** 1 male, 2 female */
  sex?: number
  sexName?: string
  /** As "1990-06-15" */
  birthday?: string
  highestEducationLevel?: string
  highestEducationLevelName?: string
  /** Whole years. */
  workAge?: number
  workAgeName?: string
  /** Province and city code, joined by "," */
  region?: string
  /** Their names, joined by "-" */
  regionName?: string
  /** An index in `jobStatuses`. */
  jobStatus?: number
  jobStatusName?: string
  /** An index in `workWays`. */
  workWay?: number
  workWayName?: string
  phone?: string
  qq?: string
  email?: string
  goodAtText?: string
  video?: string
  /** Whether it is a favourite of the signed-in user. */
  collected?: boolean
}

/** The entries, newest first. */
export interface FileLists {
  workExperienceVOS: Resume02WorkExperienceVO[]
  experienceVOS: Resume02EducationExperienceVO[]
  proAchievementVOS: Resume02ProAchievementVO[]
  certVOS: Resume02CertVO[]
}

export interface Resume02WorkExperienceVO {
  id?: string
  companyName?: string
  dept?: string
  /** Keys of a group and its post in "jobs_class", joined by "," */
  takeOffice?: string
  takeOfficeName?: string
  /** Months, as "2021-03" */
  startTime?: string
  endTime?: string
  workContent?: string
  honor?: string
}

export interface Resume02EducationExperienceVO {
  id?: string
  schoolName?: string
  major?: string
  educationLevel?: string
  educationLevelName?: string
  startTime?: string
  endTime?: string
  schoolExperience?: string
  /** Links of pictures of the graduation certificate, joined by "," */
  img?: string
  /** The same for the degree certificate. */
  eduCert?: string
}

export interface Resume02ProAchievementVO {
  id?: string
  proName?: string
  /** Province, city and district code, joined by "," */
  region?: string
  regionName?: string
  role?: string
  startTime?: string
  endTime?: string
  proDescribe?: string
}

export interface Resume02CertVO {
  id?: string
  /** Keys of a category and a certificate in "talent_cert", joined by "," */
  certType?: string
  certTypeName?: string
  issueDate?: string
  certExpire?: string
  certExpireName?: string
  certNo?: string
  certMajor?: string
  /** Links of pictures, joined by "," */
  annex?: string
}

/** What job the user is looking for. Multiple keys or names are joined by "," */
export interface Resume02JobIntentionVO {
  id?: string
  /** Up to three posts of "jobs_class", without their groups. */
  expectPost?: string
  expectPostName?: string
  /** Up to five, like the regions. */
  expectIndustry?: string
  expectIndustryName?: string
  expectSalary?: string
  expectSalaryName?: string
  expectRegion?: string
  expectRegionName?: string
}

/** A talent file in a list, with a summary of its parts. */
export interface ResumeRowVO extends FileBase {
  avatar?: string
  /** -1: unknown. */
  workYear?: number
  expectPostName?: string
  expectSalaryName?: string
  certTypeName?: string
  certs?: Pick<Resume02CertVO, 'certTypeName'>[]
  /** Only in lists of interviews. */
  interviewId?: string
}

/** The copy of a talent file that is sent with an application, its lists as JSON texts. See `utils/cv/delivery`. */
export interface ResumeDeliveryVO extends FileBase {
  userResume02CertJson?: string
  userResume02EducationExperienceJson?: string
  userResume02JobIntentionJson?: string
  userResume02ProAchievementJson?: string
  userResume02WorkExperienceJson?: string
}

/** A desired job in the old resume. Fields ending in `Value` are labels. */
export interface WantedVO {
  id?: string
  companyType?: string
  companyTypeValue?: string
  salary?: string
  salaryValue?: string
  /** Keys of a group and its post in "jobs_class", joined by ","; "," alone: any post. */
  jobsClass?: string
  /** As "现场管理/施工员" */
  jobsClassValue?: string
  /** Province and city code, joined by "," */
  region?: string
  regionValue?: string
}

/** The old resume, which every user has in addition to the talent file. */
export interface TalentArchiveVO {
  id?: string
  userId?: string
  avatar?: string
  name?: string
  phone?: string
  /** A key of "job_status". */
  jobStatus?: number | string
  /** An attached document, and its title. */
  annex?: string
  annexIntroduce?: string
  introduce?: string
  adVideo?: string
  wantedList?: WantedVO[]
  /** 1: the base record is complete. */
  isBaseInfo?: number
  collected?: boolean
  userFileVo?: ArchiveFileVO
}
export interface ArchiveFileVO {
  avatar?: string
  realName?: string
  sexName?: string
  age?: number
  /** Names joined by "," */
  liveRegionValue?: string
  workYearsValue?: string
  educationValue?: string
  jobsClassValue?: string
  goodAtIndustryValue?: string
  phone?: string
  qq?: string
  weixin?: string
  introduce?: string
  adVideo?: string
  works?: {
    startTime?: string
    endTime?: string
    companyName?: string
    companyTypeValue?: string
    jobsClassKeyValue?: string
  }[]
  projects?: {
    name?: string
    regionName?: string
    startTime?: string
    endTime?: string
    /** HTML. */
    introduce?: string
    /** Links of pictures, joined by "," */
    annex?: string
  }[]
  certificates?: {
    certTypeValue?: string
    certNo?: string
    issueDate?: string
    certExpireValue?: string
    issueOrg?: string
  }[]
  educations?: {
    school?: string
    startTime?: string
    endTime?: string
    major?: string
    educationValue?: string
    annex?: string
  }[]
}

/** A favourite, with the details for its type. */
export interface CollectVO {
  id: string
  moduleType: string
  name?: string
  content?: {
    id?: string
    cover?: string
    title?: string
    abstractText?: string
    author?: string
    browseNum?: number
    commentNum?: number
    orderNo?: string
    /** Of goods and courses, in fen. */
    price?: number
    salesSum?: number
    collectSum?: number
    /** A short recommendation of a course. */
    tip?: string
    /** The number of viewers. */
    watch?: number
    categoryName?: string
    subjectName?: string
    createTime?: string
    downloadNum?: number
    /** In bytes. */
    annexSize?: number
    pageNum?: number
  } | null
  post?: {
    name?: string
    address?: string
    salaryValue?: string
    educationValue?: string
    workingYearsValue?: string
  } | null
}

/** A message of the customer service chat, as sent over the WebSocket. */
export interface ChatFrameVO {
  msgId?: string
  userId?: string
  visitorId?: string
  customerId?: string
  avatar?: string
  /** Empty for images. */
  message?: string
  image?: string
  /** For images: 0 when uploaded, with the progress in per cent. */
  imgStatus?: number
  percent?: number
  isLoad?: 'loading'
}
/** The same message as stored by the service, and as sent by customer service. */
export interface ChatLogVO extends ChatFrameVO {
  id?: string
  /** 1: from customer service. */
  sendType?: number
  userAvatar?: string
  customerAvatar?: string
  /** The name of its author. */
  userName?: string
  /** Whether the other side has seen it. */
  read?: boolean
  /** 1: `message` is the link of an image. */
  messageType?: number
}

export const UserCenter = {
  /** Without `id`, the user's own. */
  resume02Detail: path<Resume02VO>('/api/api-user/resume02/detail'),
  resume02Save: path<null>('/api/api-user/resume02/save'),
  resume02Update: path<null>('/api/api-user/resume02/update'),
  resume02List: path<PageVO<ResumeRowVO>>('/api/api-user/resume02/list'),
  /** Returns the id of the saved copy. */
  resume02LogSave: path<string>('/api/api-user/resume02/deliver/log/save'),
  resume02LogSee: path<ResumeDeliveryVO>('/api/api-user/resume02/deliver/log'),

  work02List: path<Resume02WorkExperienceVO[]>('/api/api-user/resume02workexperience/list'),
  work02Save: path<null>('/api/api-user/resume02workexperience/save'),
  work02Update: path<null>('/api/api-user/resume02workexperience/update'),
  work02Remove: path<null>('/api/api-user/resume02workexperience/remove'),
  education02List: path<Resume02EducationExperienceVO[]>('/api/api-user/resume02educationexperience/list'),
  education02Save: path<null>('/api/api-user/resume02educationexperience/save'),
  education02Update: path<null>('/api/api-user/resume02educationexperience/update'),
  education02Remove: path<null>('/api/api-user/resume02educationexperience/remove'),
  proachievement02List: path<Resume02ProAchievementVO[]>('/api/api-user/resume02proachievement/list'),
  proachievement02Save: path<null>('/api/api-user/resume02proachievement/save'),
  proachievement02Update: path<null>('/api/api-user/resume02proachievement/update'),
  proachievement02Remove: path<null>('/api/api-user/resume02proachievement/remove'),
  cert02List: path<Resume02CertVO[]>('/api/api-user/resume02cert/list'),
  cert02Save: path<null>('/api/api-user/resume02cert/save'),
  cert02Update: path<null>('/api/api-user/resume02cert/update'),
  cert02Remove: path<null>('/api/api-user/resume02cert/remove'),

  jobintention02Detail: path<Resume02JobIntentionVO | null>('/api/api-user/resume02jobintention/detail'),
  jobintention02Save: path<null>('/api/api-user/resume02jobintention/save'),
  jobintention02Update: path<null>('/api/api-user/resume02jobintention/update'),

  wantedSave: path<null>('/api/recruit-api/cv/add-wanted'),
  wantedUpdate: path<null>('/api/recruit-api/cv/edit-wanted'),
  wantedRemove: path<null>('/api/recruit-api/cv/remove-wanted'),

  collectList: path<PageVO<CollectVO>>('/api/base/base/collect/list'),
  collectRemove: path<null>('/api/base/base/collect/remove'),
  messageLog: path<ChatLogVO[]>('/api/qv-bloc/nettyMessage/log'),

  // Provided by the service but not used by the app
  endpointModify: path('/api/kopt-user/endpoint/modify'),
  fieldShowed: path('/api/api-field/showed'),
  jobintention02Remove: path('/api/api-user/resume02jobintention/remove'),
  workSave: path('/api/user-api/work/save'),
  workUpdate: path('/api/user-api/work/update'),
  workRemove: path('/api/user-api/work/remove'),
  workList: path('/api/user-api/work/list'),
  workDetail: path('/api/user-api/work/detail'),
  projectSave: path('/api/user-api/project/save'),
  projectUpdate: path('/api/user-api/project/update'),
  projectRemove: path('/api/user-api/project/remove'),
  projectList: path('/api/user-api/project/list'),
  projectDetail: path('/api/user-api/project/detail'),
  certificateSave: path('/api/user-api/certificate/save'),
  certificateUpdate: path('/api/user-api/certificate/update'),
  certificateRemove: path('/api/user-api/certificate/remove'),
  certificateList: path('/api/user-api/certificate/list'),
  certificateDetail: path('/api/user-api/certificate/detail'),
  educationSave: path('/api/user-api/education/save'),
  educationUpdate: path('/api/user-api/education/update'),
  educationRemove: path('/api/user-api/education/remove'),
  educationList: path('/api/user-api/education/list'),
  educationDetail: path('/api/user-api/education/detail'),
}

/** The endpoints for the lists of a talent file. Deletions need the ids in the address and in the body. */
export const entryCalls = {
  workExperienceVOS: {
    list: UserCenter.work02List,
    save: UserCenter.work02Save,
    update: UserCenter.work02Update,
    remove: UserCenter.work02Remove,
  },
  experienceVOS: {
    list: UserCenter.education02List,
    save: UserCenter.education02Save,
    update: UserCenter.education02Update,
    remove: UserCenter.education02Remove,
  },
  proAchievementVOS: {
    list: UserCenter.proachievement02List,
    save: UserCenter.proachievement02Save,
    update: UserCenter.proachievement02Update,
    remove: UserCenter.proachievement02Remove,
  },
  certVOS: {
    list: UserCenter.cert02List,
    save: UserCenter.cert02Save,
    update: UserCenter.cert02Update,
    remove: UserCenter.cert02Remove,
  },
} satisfies Record<keyof FileLists, object>
