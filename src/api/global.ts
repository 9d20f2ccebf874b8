import type { CompanyAuditVO, CompanyVO } from './companyCenter.ts'
import { path } from './path.ts'
import type { GoodAtVO } from './projectOrders.ts'
import type { RoleApplyVO, RoleServiceInfoVO, RoleServiceVO, RoleVO } from './roles.ts'
import type { DictTreeVO, PageVO, SmsTicket, UploadedFile, UserAuthenticationVO, UserInfo } from './types.ts'
import type { TalentArchiveVO } from './userCenter.ts'

export interface WalletVO {
  /** In fen. */
  total: number | string
  /** Whether a payment password is set. */
  pwd?: boolean
}

/** An order to pay from the wallet. It has more fields, which are sent back unchanged. */
export interface WalletOrder {
  /** In fen. */
  price?: number
  orderNo?: string
  /** What the user buys. */
  title?: string
  /** The balance when the sheet opened, in fen. */
  banlance?: number
  payWay?: number
}

export interface RechargeOrderVO {
  /** In fen. */
  total?: number
  /** 1 Alipay, 2 WeChat Pay */
  payType?: number
  /** 2 Alipay, 3 WeChat Pay */
  payWay?: number
  returnUrl?: string
  /** The amount that the user typed. */
  price?: string
}

/** A notification. */
export interface MessageVO {
  id: string
  content?: string
  created?: string
  systemModuleKey?: string
  readed?: boolean
}

export interface GuestbookVO {
  contacts?: string
  mobile?: string
  email?: string
  /** An entry of "system_module", and its label. */
  systemModule?: string
  systemModuleName?: string
  content?: string
  /** Links, joined by "," */
  img?: string
}

/** Another upload endpoint for pictures. */
export const $postFlie = path<UploadedFile>('/api/blade-resource/oss/endpoint/put-file?code=alioss')

export const $api = {
  dictionaryTree: path<DictTreeVO[]>('/api/base-api/dict-biz/dictionary-tree'),
  dictTree: path<DictTreeVO[]>('/api/base-api/dict/dictionary-tree'),
  getPersonInfo: path<UserInfo>('/api/kopt-user/endpoint/talent-detail'),
  cvRead: path<TalentArchiveVO>('/api/recruit-api/cv/read'),
  cvModify: path<null>('/api/recruit-api/cv/modify'),
  updateInfo: path<null>('/api/kopt-user/endpoint/modify'),
  sendOPhone: path<SmsTicket>('/api/kopt-user/endpoint/send-OPhone'),
  codeValidate: path<null>('/api/base-api/sms/code-validate'),
  sendNPhone: path<SmsTicket>('/api/kopt-user/endpoint/send-NPhone'),
  sendBindPhone: path<null>('/api/kopt-user/endpoint/send-BindPhone'),
  sendSms: path<SmsTicket | number>('/api/kopt-user/endpoint/send-forget'),
  resetPassword: path<null>('/api/kopt-user/endpoint/pwd_modify'),
  putFile: path<UploadedFile>('/api/base-api/oss/put-file'),
  myCompanyList: path<PageVO<CompanyVO>>('/api/org-api/company/list'),
  authenticationApply: path<null>('/api/projectapi/base/userauthenticationinfo/authenticationApply'),
  authenticationApplyAgain: path<null>('/api/projectapi/base/userauthenticationinfo/authenticationApplyAgain'),
  authenticationProgressBar: path<UserAuthenticationVO>(
    '/api/projectapi/base/userauthenticationinfo/authenticationProgressBar',
  ),
  companyAuditStatus: path<CompanyAuditVO>('/api/org-api/company/audit_status'),
  companyAuthenticate: path<{ message?: string } | null>('/api/org-api/company/authenticate'),
  guestbook: path<null>('/api/kopt-base/guestbook/visitor/submit'),
  sendValidate: path<SmsTicket | number>('/api/base-api/sms/send-validate'),
  roleApply: path<RoleApplyVO | null>('/api/api-base/role/apply'),
  getRoleService: path<null>('/api/api-base/role/service'),
  roleList: path<RoleVO[]>('/api/api-base/role'),
  roleService: path<RoleServiceVO>('/api/api-base/role/service'),
  roleServiceDetail: path<RoleServiceInfoVO>('/api/api-base/role/service/user/info'),
  sysConfigsforOrderType: path<GoodAtVO[]>('/api/projectapi/project/sysconfig/goodAts'),
  moneyDetail: path<WalletVO>('/api/base/manager/money/detail'),
  moneyAdd: path<{ payData: string }>('/api/base/manager/add/money'),
  iosCreateOrder: path<string>('/api/api-base/apple/under'),
  iosQueryOrder: path<null>('/api/api-base/apple/recharge'),
  messageList: path<PageVO<MessageVO>>('/api/kopt-base/message/my_messages'),
  messageReaded: path<null>('/api/kopt-base/message/to_read'),

  // Provided by the service but not used by the app
  uploadPic: path('/api/base-api/oss/put-file'),
  iosQueryFail: path('/api/api-base/apple/fail'),
  messageType: path('/api/kopt-base/message/message_type'),
}
