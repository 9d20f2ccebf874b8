/** 1 certified, 2 refused; any other value is under review */
export type AccreditationStatus = number

/** What somebody is certified as: 1 a person, 8 a service provider. */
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

/** Who the person is. */
export interface RoleApplyVO {
  realName?: string
  /** 1 身份证, 2 护照 */
  cardType?: number
  cardNo?: string
  cardPicPositive?: string
  cardPicReverse?: string
}

/** What a provider offers. */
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
