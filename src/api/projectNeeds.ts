/** 0 under review, 1 passed, 2 refused */
export type NeedsApplyStatus = 0 | 1 | 2
/** 0 and 1 open for bids, 2 bid chosen, 3 work and acceptance, 5 waiting for the rating, 6 rated */
export type NeedsStatus = 0 | 1 | 2 | 3 | 4 | 5 | 6

/** Work that is done in phases, each accepted and paid separately. Amounts are in yuan. */
export interface NeedsVO {
  id: string
  /** The publisher. */
  userId: string
  orderNo: string
  /** A note and the title, joined by "|" */
  title: string
  budgetMoney: number | string
  /** Held in escrow. */
  trusteeshipMoney: number | string
  /** Until when providers may bid, and the publisher may choose. */
  endTime: string
  bidEndTime: string
  introduce: string
  /** JSON text of `OrderFile[]`. */
  docUrl?: string
  createTime: string
  applyStatus: NeedsApplyStatus
  applyStatusName?: string
  needsStatus: NeedsStatus
  bids?: NeedsBidVO[]
  /** The chosen provider. */
  bid?: NeedsBidVO
}

export interface NeedsBidVO {
  id: string
  /** The bidder. */
  userId: string
  /** The need. */
  parentId: string
  realName?: string
  avatar?: string
  /** Joined by "," */
  goodAtIndustry?: string
  introduce?: string
  docUrl?: string
  createTime: string
  /** Accepted phases. */
  payMoney?: number | string
}

/** 1 text, 2 agreement, 4 request for acceptance, 5 accepted phase */
export type NeedsLogType = 1 | 2 | 4 | 5

export interface NeedsLogVO {
  /** The need. */
  parentId: string
  auserId?: string
  buserId?: string
  logType: NeedsLogType
  /** "][" marks the position of the link. */
  text?: string
  link?: string
  /** The agreement or request that the link opens. */
  stageId?: string
  checkId?: string
  money?: number | string
  createTime?: string
}

/** 1 waiting for the provider's signature, 2 signed, 3 refused */
export type AgreementStatus = 1 | 2 | 3

export interface AgreementStageVO {
  id?: string
  stage: string
  introduce: string
  payMoney: number | string
  /** Working days. */
  manHour: number | string
  /** 0 until the phase is accepted. */
  checkStatus?: number
}

export interface NeedsAgreementVO {
  id?: string
  /** The need. */
  parentId: string
  introduce: string
  startTime: string
  endTime: string
  /** 1 at once, 2 by phases */
  payWay: 1 | 2
  /** The phases in requests, and in responses. */
  stageAddDtos?: AgreementStageVO[]
  stages?: AgreementStageVO[]
  agreementStatus?: AgreementStatus
}

/** A provider's request to accept and pay a phase. */
export interface NeedsCheckVO {
  id: string
  /** The phase. */
  stageId: string
  checkMoney: number | string
  /** JSON texts of `OrderFile[]`: visible at once, and visible after acceptance. */
  docUrl: string
  docUrlRole: string
  bidId?: string
  /** 1 accepted and paid, 2 refused, undefined: not decided */
  checkStatus?: number
  noCheckRemarks?: string
}

export interface NeedsScoreVO {
  /** The number of stars * 2. */
  score: number | string
  /** The provider. */
  buserId?: string
  needsId: string
  anonymoused?: boolean
}
