import { path } from './path.ts'
import type { NeedsAgreementVO, NeedsBidVO, NeedsCheckVO, NeedsLogVO, NeedsScoreVO, NeedsVO } from './projectNeeds.ts'
import type { GoodAtVO, OrderDeliveryVO, ProjectOrderVO } from './projectOrders.ts'
import type { PageVO, Stage, UploadedFile } from './types.ts'

/** The states of a demand. There is no 2. */
export const EngineeringStatus = {
  1: { name: '待审核', mark: 'wait' },
  6: { name: '未通过', mark: 'bad' },
  3: { name: '招标中', mark: 'good' },
  4: { name: '进行中', mark: 'wait' },
  5: { name: '已完成', mark: '' },
} satisfies Record<number, Stage>
export type EngineeringStatus = keyof typeof EngineeringStatus

export const TenderStatus = {
  0: { name: '待选标', mark: 'wait' },
  1: { name: '已中标', mark: 'good' },
  2: { name: '未中标', mark: '' },
} satisfies Record<number, Stage>
export type TenderStatus = keyof typeof TenderStatus

export const ProviderType = { 1: '个人', 2: '机构', 3: '企业' }
export type ProviderType = keyof typeof ProviderType

/** Work that a publisher wants done, open for bids. */
export interface EngineeringVO {
  id: string
  name: string
  /** HTML. */
  content: string
  /** The budget in yuan; if missing, the price is negotiable. */
  amount?: number | string
  /** Held in escrow, in yuan. */
  bond?: number
  /** Keys of the type and its sub-type in "eng_clazz", joined by "," */
  categoryId: string
  /** The name of the last key. */
  categoryName: string
  /** Province and city code, joined by "," */
  regionCode: string
  /** Their names, joined by "-" */
  region: string
  companyId?: string
  sydy?: 0 | 1
  status: EngineeringStatus
  /** The number of bids. */
  providerNum: number
  createTime: string
  /** The publisher. */
  adminName?: string
  adminAvatar?: string
  /** The publisher's phone number; only visible to the chosen provider. */
  engPhone?: string
  /** The staff member who supervises the project. */
  businessPerson?: { avatar?: string }
  /** The chosen provider; picture and phone number are only visible to the publisher. */
  provider?: Pick<ProviderVO, 'providerName'>
  avatar?: string
  beBidPhone?: string
}

export interface TenderVO {
  id?: string
  status: TenderStatus
  createTime: string
  engEngineering?: EngineeringVO
  engProvider?: ProviderVO
}

export interface WorkLogVO {
  createTime: string
  remark: string
}

/** A service provider. File fields are JSON texts of an `UploadedFile`. The service spells `privater…` like this. */
export interface ProviderVO {
  /** Missing if the user has never applied. */
  id?: string
  userId: string
  /** 2 approved, 3 refused; any other value is under review. */
  status?: number
  /** Why the staff refused. */
  reason?: string
  providerType: ProviderType
  /** Of the person, the team or the enterprise. */
  providerName: string
  userPhone?: string
  providerLeader?: string
  providerIdcard?: string
  providerImage?: string
  /** Keys of the first level of "eng_clazz", joined by "," */
  providerGoodatId?: string
  /** Their names, each followed by "," */
  providerGoodat?: string
  providerRegion?: string
  providerRegionCode?: string
  /** How many people belong to it. */
  privaterPerson?: string | number
  /** References: HTML. */
  privaterIntroduce?: string
  privaterVideo?: string
  privaterCardImage?: UploadedFile[]
  providerBrief?: string
  businessLicense?: string
  safetyCertificate?: string
  certificateFiles?: UploadedFile[]
}

/** An application to become a provider. Here, files are records and not JSON. */
export type ProviderApplication = {
  [Field in keyof ProviderVO]: Field extends FileField ? UploadedFile : ProviderVO[Field]
}
export type FileField = 'providerImage' | 'privaterVideo' | 'businessLicense' | 'safetyCertificate'

/** A public notice of a trading centre. */
export interface BiddingNoticeVO {
  id: string
  /** May contain HTML. */
  title: string
  inTypeName: string
  /** The trading centre. */
  source: string
  createTime: string
  /** The publication date. */
  docRelTime: string
  /** HTML. */
  content: string
  /** JSON text of `Attachment[]`. */
  attachmentList?: string
}
export interface Attachment {
  name: string
  url: string
}

export const ProjectCenter = {
  engineeringList: path<PageVO<EngineeringVO>>('/api/api-edu/engineering/list'),
  engineeringRead: path<EngineeringVO>('/api/api-edu/engineering/read'),
  engineeringPost: path<null>('/api/api-edu/engineering'),
  engineeringFinish: path<null>('/api/api-edu/engineering/finish'),
  tenderSelfList: path<PageVO<EngineeringVO>>('/api/api-edu/engineering/self'),
  tenderSubmit: path<null>('/api/api-eng/tender/submit'),
  /** The bidders of one demand. */
  tenderListes: path<PageVO<TenderVO>>('/api/api-eng/tender/list'),
  /** The user's own bids. */
  tenderList: path<PageVO<TenderVO>>('/api/api-eng/tender/list'),
  tenderChoose: path<null>('/api/api-eng/tender/choose'),
  logSubmit: path<null>('/api/api-eng/engineering/log/submit'),
  logList: path<PageVO<WorkLogVO>>('/api/api-eng/engineering/log/list'),
  infoGetInfo: path<PageVO<BiddingNoticeVO>>('/api/project-api/bidding/list'),
  providerList: path<PageVO<ProviderVO>>('/api/api-eng/provider/list'),
  providerDetail: path<ProviderVO>('/api/api-eng/provider/detail'),
  /** The user's own record. */
  serviceUserInfo: path<Partial<ProviderVO> | null>('/api/api-eng/provider/detail'),
  /** A provider's past projects. */
  projectList: path<PageVO<EngineeringVO>>('/api/api-eng/provider/project'),
  providerSubmit: path<null>('/api/api-eng/provider/apply/submit'),

  // Orders
  getAttr: path<GoodAtVO[]>('/api/projectapi/project/sysconfig/goodAts'),
  orderDetails: path<ProjectOrderVO>('/api/projectapi/project/order/queryMyOrderByOrderNo'),
  createOrder1: path<null>('/api/api-project-new/publish/needs'),
  myPublishList1: path<PageVO<NeedsVO>>('/api/api-project-new/publish/needs/mine'),
  updateOrder: path<null>('/api/projectapi/project/order/orderStateTo1Again'),
  systemConfig: path<{ value: number | string }>('/api/projectapi/project/order/systemConfig'),
  demandContentDetails: path<PageVO<ProjectOrderVO>>('/api/projectapi/project/order/queryUserOrderByTypeOrOrderBy'),
  orderDeliveryStateTo1: path<null>('/api/projectapi/project/orderdelivery/orderDeliveryStateTo1'),
  queryMyOrderByOrderNo: path<ProjectOrderVO>('/api/projectapi/project/order/queryMyOrderByOrderNo'),
  getMyDemandBidList: path<PageVO<OrderDeliveryVO>>('/api/projectapi/project/order/queryMyDeliveryOrderByOrderNo'),
  selectBid: path<null>('/api/projectapi/project/order/chooseMyDeliveryOrderByOrderNo'),
  getDemandInfo: path<ProjectOrderVO>('/api/projectapi/project/orderdelivery/queryMyOrderByOrderNo'),
  getBidInfo: path<OrderDeliveryVO>('/api/projectapi/project/orderdelivery/queryMyOrderDeliveryByOrderNo'),

  // Needs with an agreement, escrow and acceptance
  projectBid: path<null>('/api/api-project-new/bid'),
  needsDetail: path<NeedsVO>('/api/api-project-new/publish/needs/detail'),
  projectBidList: path<PageVO<NeedsBidVO>>('/api/api-project-new/bid/list'),
  projectBidUpdate: path<null>('/api/api-project-new/bid/update'),
  projectLogList: path<PageVO<NeedsLogVO>>('/api/api-project-new/log'),
  projectLogAdd: path<null>('/api/api-project-new/log/save'),
  projectAgreement: path<{ id: string }>('/api/api-project-new/agreement'),
  projectAgreementDetails: path<NeedsAgreementVO>('/api/api-project-new/agreement'),
  projectAgreementStatus: path<null>('/api/api-project-new/agreement/status'),
  projectAgreementList: path<PageVO<NeedsAgreementVO>>('/api/api-project-new/agreement/list'),
  projectCheck: path<{ id: string }>('/api/api-project-new/check'),
  projectCheckLDetails: path<NeedsCheckVO>('/api/api-project-new/check'),
  projectCheckStatus: path<null>('/api/api-project-new/check/status'),
  projectScore: path<null>('/api/api-project-new/roleservicemarkscore/save'),
  projectScoreList: path<PageVO<NeedsScoreVO>>('/api/api-project-new/roleservicemarkscore/list'),
  projectBond: path<{ orderNo: string }>('/api/api-project-new/bond'),

  // Provided by the service but not used by the app
  getProvince: path('/api/projectapi/base/paramsregion/areaCodesProvinces'),
  getCity: path('/api/projectapi/base/paramsregion/areaCodesCitys'),
  getList: path('/api/projectapi/project/order/queryUserOrderByTypeOrOrderBy'),
  infoGetType: path('/api/base-api/dict-biz/dictionary-tree'),
  myTenderList: path('/api/projectapi/project/orderdelivery/queryMyOrderDeliveryByStateOrOrderBy'),
  getMyDemandList: path('/api/projectapi/project/order/queryOrderByStateOrOrderBy'),
  createOrder: path('/api/projectapi/project/order/orderStateTo1'),
  orderDeliveryStateTo1Again: path('/api/projectapi/project/orderdelivery/orderDeliveryStateTo1Again'),
  needsList: path('/api/api-project-new/publish/needs'),
  engineeringSelf: path('/api/api-edu/engineering/self'),
  providerUpdate: path('/api/api-eng/provider/update'),
  trusteeshipMoneyPay: path('/api/api-project-new/trusteeship/money/pay'),
  serviceList: path('/api/api-base/role/service/list'),
  serviceScore: path('/api/api-base/role/service/score'),
  myBond: path('/api/api-base/role/service/bond'),
  serviceBid: path('/api/api-base/role/service/bid'),
  myBidList: path('/api/api-base/role/service/bid'),
  myPublishList: path('/api/api-project-new/publish/needs'),
  roleList: path('/api/api-base/role'),
}
