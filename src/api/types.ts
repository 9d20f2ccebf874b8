/** The format of every response. */
export interface ApiResult<T = unknown> {
  /** 200 is success; some responses send it as text. */
  code: number | string
  success?: boolean
  data: T
  msg?: string
  /** Shown in preference to `msg`. */
  info?: string
}

export interface PageVO<T> {
  records: T[]
  total: number
  size: number
  current: number
  pages: number
}

/** The label of a status, and the colour of its dot (CSS class `state`). */
export interface Stage {
  name: string
  mark: 'good' | 'wait' | 'bad' | ''
}

export interface DictTreeVO {
  dictKey: string
  dictValue: string
  remark?: string
  children?: DictTreeVO[]
}

/** A province, city or district. Codes start with the code of the parent region. */
export interface RegionVO {
  id?: string
  code: string
  areaCode?: string
  name: string
  cityName?: string
  provinceCode?: string
  cityCode?: string
  districtCode?: string
  children?: RegionVO[]
}

export interface UploadedFile {
  link: string
  originalName: string
}

/** The id of a sent SMS, which has to be submitted with the code in it. */
export interface SmsTicket {
  id: string
}

export interface OAuthToken {
  access_token?: string
  refresh_token?: string
  /** 400: wrong credentials. */
  error_code?: number
  error_description?: string
}

/** A user. Fields ending in `Name` or `Value` are the labels of the codes next to them. */
export interface UserInfo {
  userId: string
  /** The same, as older records spell it. */
  user_id?: string
  id?: string
  /** The name shown to others. */
  name?: string
  realName?: string
  /** The same, as older records spell it. */
  real_name?: string
  avatar?: string
  /** The picture of the profile page, apart from `avatar`. */
  avatar1?: string
  /** Header picture of the public page. */
  bgimg?: string
  /** Only in the user's own record. */
  phone?: string
  /** The login name; only in the user's own record. */
  account?: string
  /** 1 male, 2 female */
  sex?: number
  sexName?: string
  /** Province and city code, joined by "," */
  liveRegion?: string
  liveRegionValue?: string
  regionValue?: string
  introduce?: string
  /** A year */
  startWorkTime?: string | number
  workYears?: string | number
  certType?: string
  certTypeName?: string
  titleLevel?: string
  titleLevelValue?: string
  workCompany?: string
  workJob?: string
  workStatus?: string | number
  workStatusName?: string
  /** In the workplace show: following, followers, likes of their posts. */
  followA?: number
  followB?: number
  followNum?: number
  /** By the signed-in user. */
  followed?: boolean
}

/** A message of an online consulting room. */
export interface RoomMessageVO {
  id: string
  roomId?: string
  /** 1 text, 2 picture link, 5 system message */
  contentType: 1 | 2 | 5
  content: string
  /** Sent by the signed-in user. */
  oneself?: boolean
  avatar?: string
  realName?: string
  createTime?: string
}

/** A sales lead: someone to call back. */
export interface BusinessChanceVO {
  name: string
  phone?: string
  /** What they need. */
  required?: string
  /** The part of the app that the lead comes from. */
  source: string
}

/** A user's identity verification. */
export interface UserAuthenticationVO {
  /** 1 under review, 2 rejected, 3 passed; anything else: not requested. */
  state?: number
  realName?: string
  cardNo?: string
  /** Front and back of the ID card. */
  cardPicPositive?: string
  cardPicReverse?: string
  /** Why it was rejected. */
  message?: string
}
