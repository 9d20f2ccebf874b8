/** The service's envelope around every answer. */
export interface ApiResult<T = unknown> {
  /** 200 is success; some answers carry the number as text. */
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

/** A word, and how what it names stands: `.state` draws its dot so. */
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

/** A province, city or district; its code begins with its parent's. */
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

/** Names an SMS; the code in it counts only together with this id. */
export interface SmsTicket {
  id: string
}

export interface OAuthToken {
  access_token?: string
  refresh_token?: string
  /** 400 when the credentials were refused. */
  error_code?: number
  error_description?: string
}

/** A person. Fields ending in `Name` or `Value` are the service's labels of the codes beside them. */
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
  /** Only in one's own record. */
  phone?: string
  /** What one signs in with; only in one's own record. */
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
  /** In the workplace show: how many they follow, how many follow them, how often their posts are liked. */
  followA?: number
  followB?: number
  followNum?: number
  /** By the caller. */
  followed?: boolean
}

/** A message of an online consulting room. */
export interface RoomMessageVO {
  id: string
  roomId?: string
  /** 1 text, 2 link of a picture, 5 notice of the service */
  contentType: 1 | 2 | 5
  content: string
  /** Sent by the signed-in user. */
  oneself?: boolean
  avatar?: string
  realName?: string
  createTime?: string
}

/** Someone whom the sales desk should call. */
export interface BusinessChanceVO {
  name: string
  phone?: string
  /** What they need. */
  required?: string
  /** The centre that the lead comes from. */
  source: string
}

/** A person's verification. */
export interface UserAuthenticationVO {
  /** 1 under review, 2 rejected, 3 passed; anything else is not applied for. */
  state?: number
  realName?: string
  cardNo?: string
  /** Front and back of the ID card. */
  cardPicPositive?: string
  cardPicReverse?: string
  /** Why it was rejected. */
  message?: string
}
