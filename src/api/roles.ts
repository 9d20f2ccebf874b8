/** 1 certified, 2 refused; any other value is under review */
export type AccreditationStatus = number

/** 1 person, 8 service provider */
export interface RoleVO {
  id?: string
  type: 1 | 8
  /** Of the person. */
  accreditationStatus?: AccreditationStatus
  /** Of the provider: 0 under review, 1 approved, 2 refused */
  infoStatus?: number
  /** Why it was refused. */
  message?: string
}

/** Personal data for the certification. */
export interface RoleApplyVO {
  realName?: string
  /** 1 身份证, 2 护照 */
  cardType?: number
  cardNo?: string
  cardPicPositive?: string
  cardPicReverse?: string
}

/** A provider's services, for the certification. */
export interface RoleServiceVO {
  id?: string
  accreditationStatus?: AccreditationStatus
  type?: number
  /** Ids of `GoodAtVO`, joined by "," */
  storeSysConfigId?: string
  /** Province and city code, joined by "," */
  liveRegion?: string
  oneIntroduce?: string
  introduce?: string
}

export interface RoleServiceInfoVO {
  liveRegionValue?: string
  oneIntroduce?: string
  introduce?: string
}
