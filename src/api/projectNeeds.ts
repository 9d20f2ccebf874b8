/** 0 under review, 1 passed, 2 refused */
export type NeedsApplyStatus = 0 | 1 | 2
/** 0 and 1 open for bids, 2 a bid is chosen, 3 work and acceptance, 5 waits for the score, 6 scored */
export type NeedsStatus = 0 | 1 | 2 | 3 | 4 | 5 | 6

/** A need: work that is carried through in phases, each accepted and paid. All money is in yuan. */
export interface NeedsVO {
  id: string
  /** The publisher. */
  userId: string
  orderNo: string
  /** A note and the heading, joined by "|" */
  title: string
  budgetMoney: number | string
  /** Held in escrow. */
  trusteeshipMoney: number | string
  /** Until when providers may bid, and the publisher may choose. */
  endTime: string
  bidEndTime: string
  introduce: string
  /** JSON text of a list of `OrderFile`, or nothing. */
  docUrl?: string
  createTime: string
  applyStatus: NeedsApplyStatus
  applyStatusName?: string
  needsStatus: NeedsStatus
  bids?: NeedsBidVO[]
  /** The chosen one. */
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
  /** Accepted so far. */
  payMoney?: number | string
}

/** 1 a line, 2 an agreement, 4 a request for acceptance, 5 an accepted phase */
export type NeedsLogType = 1 | 2 | 4 | 5

export interface NeedsLogVO {
  /** The need. */
  parentId: string
  auserId?: string
  buserId?: string
  logType: NeedsLogType
  /** "][" stands where the link does. */
  text?: string
  link?: string
  /** The agreement, or the request, that the link opens. */
  stageId?: string
  checkId?: string
  money?: number | string
  createTime?: string
}

/** 1 waits for the provider's signature, 2 signed, 3 refused */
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
  /** The phases as they are sent, and as they come back. */
  stageAddDtos?: AgreementStageVO[]
  stages?: AgreementStageVO[]
  agreementStatus?: AgreementStatus
}

/** A request to accept a phase, and to pay it. */
export interface NeedsCheckVO {
  id: string
  /** The phase. */
  stageId: string
  checkMoney: number | string
  /** JSON texts of lists of `OrderFile`: open at once, and open after acceptance. */
  docUrl: string
  docUrlRole: string
  bidId?: string
  /** 1 accepted and paid, 2 refused; nothing until the publisher decides */
  checkStatus?: number
  noCheckRemarks?: string
}

export interface NeedsScoreVO {
  /** Twice the stars. */
  score: number | string
  /** The provider. */
  buserId?: string
  needsId: string
  anonymoused?: boolean
}
