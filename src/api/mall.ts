import { path } from './path.ts'
import type { PageVO } from './types.ts'

/** 0 ordinary goods, 1 new machines, 2 used machines, 3 goods for points */
export type GoodsNature = 0 | 1 | 2 | 3

/** The service's types for followed goods. */
export const moduleTypes: { [nature in GoodsNature]?: string } = {
  0: 'mall_goods',
  1: 'mall_new_equipment',
  2: 'mall_used_equipment',
}

/** Goods as lists show them. Prices are in fen. */
export interface GoodsRowVO {
  id: string
  goodsNature: GoodsNature
  name: string
  brand?: string
  thumbnail?: string
  price?: number
  /** The number of sales, and of followers. */
  salesSum?: number
  collectSum?: number
  /** Its location, in gcj02 coordinates. */
  coordinate?: [longitude: number, latitude: number, address: string]
}

/** A variant of the goods. */
export interface SkuVO {
  id: string
  /** JSON text of an object with its specifications, in display order. */
  field: string
  price: number
  stock: number
  image?: string
}

export interface GoodsVO extends GoodsRowVO {
  /** Links of pictures, joined by "," */
  gallery?: string
  ynCollect?: boolean
  skus?: SkuVO[]
  specs?: { label: string; value: string }[]
  /** HTML. */
  detail?: string
  /** After-sales promises, joined by "," */
  afterSale?: string
  /** The form to book a measuring visit, if available. */
  measureId?: string
  ynMeasure?: 0 | 1
  buyLogList?: BuyLogVO[]
  salasMan?: SalesConsultantVO
  /** When the machine can be viewed. */
  seeTime?: string
  eventReportData?: EventReportVO[]
  faqList?: GoodsFaqVO[]
  faqNum?: number
  commentList?: GoodsCommentVO[]
  commentNum?: number
}

export interface BuyLogVO {
  /** The buyer's masked name. */
  name: string
  buyTime: string
  /** The variant's `field`. */
  sku?: string
}

export interface SalesConsultantVO {
  id: string
  avatar?: string
  username?: string
  /** The number of customers who were shown machines, and of sold machines. */
  customerSum?: number
  dealSum?: number
  /** HTML. */
  introduce?: string
}

/** A group of results in a machine's inspection report. */
export interface EventReportVO {
  title: string
  items: EventReportItemVO[]
}
export interface EventReportItemVO {
  name: string
  checked?: boolean | 0 | 1
  /** The description of a defect, and links of pictures, joined by "," */
  remark?: string
  imageUrl?: string
}

/** A question or an answer. */
export interface GoodsFaqVO {
  id: string
  aqText: string
  userName?: string
  children?: GoodsFaqVO[]
}

export interface MyFaqVO extends GoodsFaqVO {
  goodsId: string
  goodsNature: GoodsNature
  goodsName: string
  thumbnail?: string
  /** 0 under review, 1 passed, otherwise rejected. */
  examined: number
}

export interface GoodsCommentVO {
  avatar?: string
  userName?: string
  /** 0 to 5 stars. */
  commentStart?: number
  commentText?: string
  /** The `field` of the bought variant. */
  field?: string
  /** Links, joined by "," */
  image?: string
  createTime: string
}

export interface MallHomeVO {
  categoryVOS?: { id: string; name: string; image: string }[]
  /** Bestsellers. */
  salesSumVOS?: GoodsRowVO[]
  newsGoodsVOS?: GoodsRowVO[]
}

/** There are three levels; only the last one has pictures. */
export interface CategoryNodeVO {
  id: string
  title: string
  image?: string
  children?: CategoryNodeVO[]
}

/** The figures on the mall's "我的". */
export interface MineStatsVO {
  collectNum: number
  footprintNum: number
  mineScoreNum: number
  /** In fen. */
  mineMoneyNum: number
  subscribeNum: number
  allOrderNum: number
  stayPayNum: number
  staySendNum: number
  stayHarvestNum: number
  refundOfReturnNum: number
}

/** Goods that the user follows. */
export interface FollowVO {
  id: string
  detailVO?: GoodsRowVO
  salesSum?: number
  collectSum?: number
}

/** Goods that the user has looked at. */
export interface FootprintVO {
  id: string
  updateTime: string
  detailVO?: GoodsRowVO
}

/** A field in the form for a measuring visit. It has more properties, which are sent back unchanged. */
export interface MeasureFieldVO {
  fieldType: string
  fieldName?: string
  /** The options, joined by "," */
  items?: string
  /** The user's input; a list for multiple choice. */
  value?: string | string[]
}

export interface MeasureSaveVO {
  measureId: string
  goodsId: string
  goodsNature: GoodsNature
  measureFields?: MeasureFieldVO[]
  /** The same as JSON text. */
  modelJson?: string
  /** The appointment; `value` is the same. */
  appointmentTime?: string
  value?: string
}

/** An appointment to view a machine. */
export interface LookcarSaveVO {
  name: string
  coordinate?: GoodsRowVO['coordinate']
  sku: Partial<SkuVO & { fieldName: string }>[]
  goodsId: string
  goodsNature: GoodsNature
  salesConsultantId?: string
  seeTime?: string
  contactsName?: string
  contactsMobile?: string
  lookeCarTime?: string
  /** The name of the model to view, and its id if it is in the list. */
  skuValue?: string
  skuId?: string
}

export interface AppointmentVO {
  id: string
  /** 1: measuring visit, otherwise viewing of a machine. */
  appointmentType: number
  createTime: string
  appointmentTime?: string
  userName?: string
}

/** An appointment with the submitted form. */
export interface AppointmentDetailVO
  extends AppointmentVO, Partial<Pick<LookcarSaveVO, 'contactsName' | 'contactsMobile' | 'lookeCarTime' | 'skuValue'>> {
  detailVO?: GoodsVO
  modelJson?: string
  salas?: SalesConsultantVO
}

export interface CartItemVO {
  id: string
  goodsId: string
  goodsNature: GoodsNature
  goodsSum?: number
  skuId: string
  skus?: SkuVO[]
  name: string
  thumbnail?: string
  /** Of one piece. */
  price: number
}

/** An item on the checkout page. */
export interface OrderItemVO {
  /** The id of its cart row. */
  cartId?: string
  goodsNature: GoodsNature
  goodsSum: number
  skuId: string
  skuName?: string
  /** Of one piece. */
  price: number
  name: string
  thumbnail?: string
}

export interface AddressVO {
  id: string
  name: string
  phone: string
  /** Codes of province, city and district, joined by "," */
  regionCode: string
  /** Their names. */
  regionValue: string
  address: string
  isDefault?: boolean
}

/** The types are sent as the labels that the user sees. Orders without invoice have none. */
export interface InvoiceVO {
  /** Only for saved invoices. */
  id?: string
  invoiceType: string
  titleType: string
  invoiceTitle: string
  taxNumber?: string
  bankName?: string
  bankNo?: string
  orgAddress?: string
  orgPhone?: string
  content: string
}

/** An order for one item. `mallOrders.ts` translates its status codes into a state. */
export interface MallOrderVO {
  orderNo: string
  /** 0 not paid, 1 paid, 2 being refunded, 3 refunded, 4 refund failed */
  payStatus: number
  /** 0 created, 1 cancelled, 2 finished, 3 in after-sales, 4 after-sales finished */
  orderStatus: number
  /** 0 not sent, 1 sent, 7 received; returns: 2 requested, 3 approved, 4 sent, 5 received, 6 finished, 8 failed */
  logisticsStatus: number
  /** 2: the refund, or the return, was refused. */
  refundFeeStatus?: number
  refundGoodsStatus?: number
  /** 1: closed for the buyer, 2: closed for good */
  finishStatus?: number
  commentStatus?: number
  /** 11 and 22: cancelled because it was not paid in time; 20 and 17: refund or return refused for good */
  globalStatus?: number
  /** 0: no longer on sale. */
  onOff?: number
  createTime: string
  payTime?: string
  cancelTime?: string
  applyRefundFeeTime?: string
  refundFeeSuccessTime?: string
  applyRefundGoodsTime?: string
  refundGoodsSuccessTime?: string
  agreeGoodsTime?: string
  goodsId: string
  skuId: string
  goodsName: string
  brand?: string
  thumbnail?: string
  goodsNature: GoodsNature
  goodsSum: number
  /** The total price; in the user's reviews, the price of one piece. */
  goodsPrice: number
  /** The variant's `field`. */
  sku?: string
  logisticsCompany?: string
  logisticsNo?: string
  refundGoodsLogisticsCompany?: string
  refundGoodsLogisticsNo?: string
  /** What failed and why, separated by ":" */
  refundFeeRemark?: string
  refundGoodsRemark?: string
  takeUser?: string
  takePhone?: string
  takeRegion?: string
  takeAddress?: string
  invoice?: InvoiceVO
  goodsComments?: GoodsCommentVO[]
}

/** An order on the payment page. */
export interface PayableOrderVO {
  orderNo: string
  /** In fen. */
  goodsPrice: number
  /** How many seconds of the time limit have passed. */
  timeout?: number
}

/** The body of all refund and return requests. */
export interface RefundVO {
  orderNo: string
  remake: string
  refundGoodsReason?: string
  /** Links, joined by "," */
  refundGoodsReasonImage: string
  logisticsCompany?: string
  logisticsNo?: string
}

/** An order earns yuan / `returnRate` * `currencyValue` points. */
export interface ScoreRuleVO {
  returnRate: number
  currencyValue: number
}

export interface ScoreStatisticsVO {
  total: number
  effectiveDayTime?: string
}

export interface ScoreLogVO {
  id: string
  /** The reason: a value of `IntegralBusType`. */
  busType: number
  /** Always positive. */
  total: number
  createTime: string
  logNo: string
  /** The new balance. */
  surplusTotal?: number
  order?: { realPrice?: number | string; brand?: string }
  orderGoods?: { id: string; goodsName: string; specifications?: string; goodsSum: number; thumbnail?: string }
}

export interface ScoreSkuVO extends SkuVO {
  /** The regular price in yuan. */
  originalePrice?: number
}

/** Goods for points; `price` is in points. */
export interface ScoreGoodsVO {
  id: string
  name: string
  brand?: string
  price: number
  thumbnail?: string
  gallery?: string
  skus?: ScoreSkuVO[]
  /** HTML. */
  exchangeNotice?: string
}

export const Mall = {
  goodsHome: path<MallHomeVO>('/api/mall/index'),
  recommendList: path<PageVO<GoodsRowVO>>('/api/mall/user/recommend/list'),
  categoryTree: path<CategoryNodeVO[]>('/api/mall-api/category/tree'),
  goodsList: path<PageVO<GoodsRowVO>>('/api/mall-api/goods/list'),
  lbsList: path<GoodsRowVO[]>('/api/mall-api/goods/list/coordinate'),
  goodsDetails: path<GoodsVO>('/api/mall-api/goods/detail'),
  goodsBuyLog: path<PageVO<BuyLogVO>>('/api/mall-api/goods/buy_log'),
  commentList: path<PageVO<GoodsCommentVO>>('/api/mall/user/comment/list'),
  faqList: path<PageVO<GoodsFaqVO>>('/api/mall/user/faq/list'),
  faqCreate: path<null>('/api/mall/user/faq/save'),

  // The user's own data. Deletions send `ids` in the query.
  mineTj: path<MineStatsVO>('/api/mall/user/mine/index/tj'),
  userCollect: path<null>('/api/mall/user/collect'),
  collectList: path<PageVO<FollowVO>>('/api/mall/user/collect/list'),
  collectDelete: path<null>('/api/mall/user/collect/del'),
  footprintList: path<PageVO<FootprintVO>>('/api/mall/user/footprint/list'),
  footprinttDelete: path<null>('/api/mall/user/footprint/remove'),
  mineFaqList: path<PageVO<MyFaqVO>>('/api/mall/user/faq/list/mine'),
  mineFaqDelete: path<null>('/api/mall/user/faq/remove'),

  // Appointments
  measureDetail: path<MeasureFieldVO[]>('/api/mall/mall/measure/detail'),
  measureSave: path<null>('/api/mall/mall/measure/save'),
  lookcarSave: path<null>('/api/mall/lookcar/save'),
  appointmentList: path<PageVO<AppointmentVO>>('/api/mall/user/appointment/list'),
  appointmentRemove: path<null>('/api/mall/user/appointment/remove'),
  measureOrderDetails: path<AppointmentDetailVO>('/api/mall/mall/measure/order/detail'),
  lookcarDetails: path<AppointmentDetailVO>('/api/mall/lookcar/detail'),

  // Cart and addresses
  cartReload: path<null>('/api/mall-api/cart/reload'),
  cartList: path<CartItemVO[]>('/api/mall-api/cart/list'),
  cartRemove: path<null>('/api/mall-api/cart/remove'),
  addressList: path<AddressVO[]>('/api/mall-api/addr/list'),
  addressAdd: path<null>('/api/mall-api/addr/submit'),
  addressRemove: path<null>('/api/mall-api/addr/remove'),

  // Orders and their payment
  /** Returns the number to pay all items of the checkout together. It is not in any list. */
  orderCreate: path<{ combinedSn: string }>('/api/mall-api/order/submit'),
  orderfresh: path<PayableOrderVO>('/api/mall-api/order/fresh'),
  /** Returns the data for the payment app or the wallet. */
  orderPay: path<string>('/api/mall-api/order/pay'),
  paypwdmanager: path<{ numPwd?: string } | null>('/api/base/paypwdmanager/detail'),
  balancePay: path<null>('/api/base/manager/pay'),
  orderList: path<PageVO<MallOrderVO>>('/api/mall-api/order/list'),
  orderInfo: path<MallOrderVO>('/api/mall-api/order/detail'),
  orderCancel: path<null>('/api/mall-api/order/cancel'),
  orderDelete: path<null>('/api/mall-api/order/hide_order'),
  confirmLogisticstake: path<null>('/api/mall-api/order/confirm_logistics_take'),

  // Refunds and returns
  applyRefundAmount: path<null>('/api/mall-api/order/apply_refund_amount'),
  applyLogisticsRefund: path<null>('/api/mall-api/order/apply_logistics_refund'),
  logisticsRefundSend: path<null>('/api/mall-api/order/logistics_refund_send'),
  cancelApplyRefundAmount: path<null>('/api/mall-api/order/cancel_apply_refund_amount'),
  cancelApplyRefundGoods: path<null>('/api/mall-api/order/cancel_apply_refund_goods'),

  // Reviews
  orderCommentCreate: path<null>('/api/mall/user/comment/save'),
  orderComment: path<PageVO<MallOrderVO>>('/api/mall-api/order/comment'),

  // Points
  scoreRuleSetting: path<ScoreRuleVO[]>('/api/mall/score/goods/scoreRuleSetting'),
  scoreStatistics: path<ScoreStatisticsVO>('/api/mall/score/goods/score/detail'),
  scoreList: path<PageVO<ScoreLogVO>>('/api/mall/score/goods/score/list'),
  scoreGoodsList: path<PageVO<ScoreGoodsVO>>('/api/mall/score/goods/list'),
  scoreGoodsDetails: path<ScoreGoodsVO>('/api/mall/score/goods/detail'),
  scoreInfo: path<ScoreLogVO>('/api/mall/score/goods/score/info'),
}
