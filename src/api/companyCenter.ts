import type { MakeOverVO, WantBuyVO } from './companyMarket.ts'
import { Consulting } from './consulting.ts'
import { path } from './path.ts'
import type { ProviderVO } from './projectCenter.ts'
import type { PageVO, RegionVO, SmsTicket } from './types.ts'

/** The state of a company's claim: -1 not claimed, 0 under review, 1 rejected, 2 approved. */
export type CompanyAuditStatus = -1 | 0 | 1 | 2

export interface CompanyVO {
  id: string
  name?: string
  logo?: string
  /** Keys of "company_type", joined by "," */
  companyType?: string
  /** Their labels, joined by "/" */
  companyTypeValue?: string
  /** Keys of "company_industry", joined by "," */
  companyIndustry?: string
  companyIndustryValue?: string
  /** Index in "company_nature", from 0. */
  companyNature?: number
  companyNatureValue?: string
  companyNatureName?: string
  /** Position in "company_scale", from 1. */
  companyScale?: number
  companyScaleName?: string
  legalPersonName?: string
  contacts?: string
  /** The contact person's job title. */
  position?: string
  phone?: string
  email?: string
  weixin?: string
  qq?: string
  /** With or without a scheme. */
  website?: string
  introduction?: string
  regCapital?: string
  establishDate?: string
  businessScope?: string
  /** Picture of the business licence. */
  businessLicense?: string
  /** The registered address in one line. */
  regLocation?: string
  address?: string
  /** Names of province, city and district, joined by "," */
  regionValue?: string
  /** The user who claimed the company. */
  userId?: string
  auditStatus?: CompanyAuditStatus
  /** Whether it is a favourite of the signed-in user. */
  collected?: boolean
  qualifications?: CompanyQualificationVO[]
  companyTalentCount?: number
  /** The same two counts, in the list of the user's own companies. */
  qualificationCount?: number
  talentCount?: number
}

/** The last claim or verification of a company. Only the user who sent it gets more than the state. */
export interface CompanyAuditVO {
  /** The company's id. */
  id: string
  auditStatus?: CompanyAuditStatus
  /** Why it was rejected. */
  message?: string
  companyName?: string
  legalPersonName?: string
  businessLicense?: string
  /** Front and back of the legal representative's ID card. */
  legalPersonIdCard?: string
  legalPersonIdCard2?: string
}

/** A request to claim a company. */
export interface CompanyClaim {
  id: string
  name?: string
  /** The legal representative. */
  userName?: string
  idCard?: string
  businessLicense?: string
  phone?: string
  smsCode?: string
  smsId?: string
}

/** A request to add a company to the library. */
export interface CompanySettleIn {
  name?: string
  /** Labels of "company_type", joined by "," */
  companyTypeName?: string
  companyType?: string
  contacts?: string
  position?: string
  phone?: string
  smsCode?: string
  smsId?: string
}

/** A finished project of the company. */
export interface CompanyProjectVO {
  id: string
  projectName?: string
  /** The project's address. */
  projectMergerName?: string
  startDate?: string
  completeDate?: string
  picture?: string
  /** HTML. */
  projectContent?: string
}

/** Certified staff of a company. */
export interface CompanyTalentVO {
  id?: string
  companyId?: string
  name?: string
  idCard?: string
  /** Root entry of "talent_cert", and its index. */
  certTypeName?: string
  certTypeKey?: number | string
  /** A child of it with its index, or a typed name without index. */
  certNames?: string
  certKeys?: number | string
  /** Joined by "," */
  certMajor?: string
  certNo?: string
  issuedDate?: string
  expiryDate?: string
  /** Picture of the certificate. */
  certFile?: string
  /** 1 cannot be deleted. */
  status?: number
  createTime?: string
}

/** A company certificate with one or more qualifications of the same category. */
export interface CompanyQualificationVO {
  id?: string
  companyId?: string
  certType?: 'qualification'
  /** Root entry of "EnterpriseQualification". */
  categoryId?: string
  categoryName?: string
  /** Qualifications, joined by ","; each is the path of keys below the root, joined by "/" */
  qualifyIds?: string
  /** Their labels in the same format. */
  qualifyNames?: string
  certNo?: string
  startDate?: string
  expiryDate?: string
  issuedOrg?: string
  /** Picture of the certificate. */
  annexFiles?: string
  /** 1 cannot be deleted. */
  status?: number
  createTime?: string
}

/** An enquiry to a company. */
export interface CompanyDemand {
  companyId?: string
  /** An entry of "system_module". */
  serviceTypeKey?: string
  serviceTypeValue?: string
  contacts?: string
  phone?: string
  content?: string
}

/** Unread messages to one of the user's companies. */
export interface MessageSummary {
  /** The message to open. */
  id: string
  logo?: string
  name?: string
  /** The number of unread messages. */
  messageNum: number
  lastMessage: string
}

export interface MessageRow {
  messageId: string
  avatar?: string
  userName: string
  createTime: string
  lastMessage: string
}

export interface CompanyMessageVO {
  id: string
  companyId: string
  fromName: string
  fromAvatar?: string
  message: string
  createTime: string
  /** The replies, oldest first. */
  children?: CompanyMessageVO[]
}

export interface LectureCategory {
  id: string
  name: string
}

/** A lecture or event for companies. */
export interface OpenClassVO {
  id: string
  name: string
  thumbnail?: string
  /** 0: online, otherwise on site. */
  ynOffline?: number
  organize?: string
  /** In fen. */
  price?: number
  createTime?: string
  activeTime?: string
  /** The deadline to sign up. */
  endTime?: string
  address?: string
  studyNum: number
  maxStudent: number
  /** HTML. */
  introduction?: string
}

/** Sent as a form. */
export interface LectureSignUp {
  clazzId: string
  username?: string
  userPhone?: string
  posts?: string
  companyName?: string
  remark?: string
}

export interface LicenceClass {
  id: string
  name: string
  icon?: string
  children?: LicenceClass[]
}

export interface LicenceClasses {
  oneList: LicenceClass[]
  multistageList: LicenceClass[]
}

export interface WebsiteTemplate {
  num: number
  /** Its cover picture. */
  covers: string
}

export const CompanyCenter = {
  // Dictionaries and regions
  allProvinceAndCity: path<RegionVO[]>('/api/projectapi/base/paramsregion/allProvinceAndCity'),

  // The library
  companyList: path<PageVO<CompanyVO>>('/api/org/company/list'),
  companyDetail: path<CompanyVO>('/api/org/company/detail'),
  companyProjectList: path<PageVO<CompanyProjectVO>>('/api/org/company/project/list'),
  /** Toggles the favourite mark; a POST without body, with `companyId` in the query. */
  collectSubmit: path<null>('/api/org/company/collect/submit'),
  companyDemandSubmit: path<null>('/api/org-api/company/company_demand/submit'),
  guestbookSubmit: path<null>('/api/api-org/online/message'),

  // Staff and certificates. Append the id to `…Info`. The body of a deletion is a list of ids.
  tianyanList: path<PageVO<CompanyTalentVO>>('/api/org/company/talent/list'),
  tianyanInfo: path<CompanyTalentVO>('/api/org/company/talent/'),
  tianyanSubmit: path<null>('/api/org/company/talent/add'),
  tianyanUpdate: path<null>('/api/org/company/talent/update'),
  tianyanDel: path<null>('/api/org/company/talent/delete'),
  tianyanCertList: path<PageVO<CompanyQualificationVO>>('/api/org/company/qualification/list'),
  tianyanCertInfo: path<CompanyQualificationVO>('/api/org/company/qualification/'),
  tianyanCertSubmit: path<null>('/api/org/company/qualification/add'),
  tianyanCertUpdate: path<null>('/api/org/company/qualification/update'),
  tianyanCertDel: path<null>('/api/org/company/qualification/delete'),

  // Adding and claiming companies, and the user's own companies
  sendValidate: path<SmsTicket | number>('/api/base-api/sms/send-validate'),
  companySettlein: path<null>('/api/org-api/company/settlein'),
  companySmsCode: path<SmsTicket>('/api/org-api/company/sms_code'),
  applyCompanyProgress: path<CompanyAuditVO>('/api/org-api/company/audit_status'),
  companyAuthenticate: path<{ message?: string } | null>('/api/org-api/company/authenticate'),
  companySubmit: path<null>('/api/org-api/company/submit'),
  companyListUser: path<PageVO<CompanyVO>>('/api/org-api/company/list'),

  // Messages
  listCompany: path<MessageSummary[]>('/api/api-org/online/message/list/company'),
  personToCompanyPage: path<PageVO<MessageRow>>('/api/api-org/online/message/PersonToCompany/page'),
  personToCompanyInfo: path<CompanyMessageVO>('/api/api-org/online/message/PersonToCompany/info'),

  // The market
  makeOverList: path<PageVO<MakeOverVO>>('/api/org/company/makeOver/list'),
  wantBuyList: path<PageVO<WantBuyVO>>('/api/org/company/wantBuy/list'),
  makeOverSave: path<null>('/api/org/company/makeOver/save'),
  wantBuySave: path<null>('/api/org/company/wantBuy/save'),
  makeOverUser: path<PageVO<MakeOverVO>>('/api/org-api/company/make_over'),
  wantBuyUser: path<PageVO<WantBuyVO>>('/api/org-api/company/want_buy'),
  makeOverDelete: path<null>('/api/org/company/makeOver/delete'),
  wantBuyDelete: path<null>('/api/org/company/wantBuy/delete'),

  // Lectures, licences, consultation and website templates
  categoryList: path<PageVO<LectureCategory>>('/api/api-open/category/list'),
  openList: path<PageVO<OpenClassVO>>('/api/api-edu/open'),
  openDetails: path<OpenClassVO>('/api/api-edu/open/read'),
  enter2: path<null>('/api/api-edu/open/enter2'),
  providerList: path<PageVO<ProviderVO>>('/api/api-eng/provider/list'),
  classificationPartList: path<LicenceClasses>('/api/org/license/classification/index-all'),
  /** Append "/" and the class's id. */
  classificationDetails: path<{ content: string }>('/api/org/license/standard-classification'),
  template_list: path<PageVO<WebsiteTemplate>>('/api/org/company/website/template_list'),
  businessChanceAdd: path<null>('/api/desk/business_chance/add'),

  // Provided by the service but not used by the app
  dictionaryTree: path('/api/base-api/dict-biz/dictionary-tree'),
  dictionaryTreess: path('/api/base-api/dict/dictionary-tree'),
  areaCodesCitys: path('/api/projectapi/base/paramsregion/areaCodesCitys'),
  engineeringList: path('/api/api-edu/engineering/list'),
  consulting_list: Consulting.messages,
  consulting_save: Consulting.send,
  companyTalentCount: path('/api/org/company/talent/count'),
  companyDemandList: path('/api/org/company/demand/list'),
  recruitPostList: path('/api/recruit-api/post/list'),
  bannerList: path('/api/api-open/banner/list'),
  enter: path('/api/api-edu/open/enter'),
  room_save: Consulting.newRoom,
  mineInfo: path('/api/legal/mine/info'),
  classificationList: path('/api/org/company/select'),
  listPerson: path('/api/api-org/online/message/list/person'),
}
