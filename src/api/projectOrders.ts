import type { Stage } from './types.ts'

/** The states of an order: review by the staff, bidding, the publisher's choice. */
export const ProjectOrderStatus = {
  1: { name: '审核中', mark: 'wait' },
  [-1]: { name: '未通过', mark: 'bad' },
  2: { name: '招标中', mark: 'good' },
  /** The deadline passed without a bid. */
  [-2]: { name: '无人投标', mark: '' },
  3: { name: '待选标', mark: 'wait' },
  /** Seven days passed without a choice. */
  [-3]: { name: '选标逾期', mark: '' },
  4: { name: '已选标', mark: 'good' },
} satisfies Record<number, Stage>
export type ProjectOrderStatus = keyof typeof ProjectOrderStatus

/** 1 under review, -1 refused, 2 waiting for the choice, 3 won, 4 not chosen */
export type OrderDeliveryStatus = 1 | -1 | 2 | 3 | 4

/** A kind of work. Orders refer to it by `value`. */
export interface GoodAtVO {
  id: string
  value: number | string
  description: string
}

interface OrderUser {
  avatar?: string
  avatar1?: string
  realName?: string
  name?: string
  phone?: string
}
interface OrderExtras {
  /** JSON text of `OrderFile[]`. */
  attachmentInfo?: string
  /** Why the staff refused. */
  auditInfo?: string
}

/** A file of an order or a bid. Older ones have a `url`, uploaded ones a `link`. */
export interface OrderFile {
  name?: string
  originalName?: string
  url?: string
  link?: string
}

export interface ProjectOrderVO {
  baseOrderInfo: {
    orderNo: string
    state: ProjectOrderStatus
    type: number | string
    province: string
    city: string
    /** In yuan. */
    amount: number | string
    /** Until when providers may bid, and the publisher may choose. */
    buyValidtime: string
    sellValidtime: string
    described: string
    created: string
  }
  extendOrderInfo?: OrderExtras
  typeSysConfig?: { description?: string }
  citysInfo?: { provinceName?: string; cityName?: string }
  /** The number of bids. */
  deliveryCount: number
  /** The publisher. */
  orderUserInfo?: OrderUser
}

/** A bid on an order. */
export interface OrderDeliveryVO {
  baseOrderDeliveryInfo: {
    /** The bid's own number. */
    orderNo: string
    state: OrderDeliveryStatus
    described: string
    created: string
  }
  extendOrderInfo?: OrderExtras
  /** The bidder. */
  orderUserInfo?: OrderUser
  userProjectInfoVO?: {
    userProjectGoodAtVOs?: { goodAtName: string }[]
    introduction?: string
    provinceName?: string
    cityName?: string
  }
}

/** The body to create an order, or with `orderNo` to edit one. */
export interface OrderBody {
  orderNo?: string
  budgetMoney: string
  provinceCode: string
  cityCode: string
  docUrl: string
  endTime: string
  introduce: string
  storeSysConfigId: string
}
