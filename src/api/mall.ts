import { path } from './path.ts'
import type { PageVO } from './types.ts'

/** 0 ordinary goods, 1 new machines, 2 used ones, 3 what is had for points. */
export type GoodsNature = 0 | 1 | 2 | 3

/** What can be followed, as the service files it. */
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
  /** How many were sold, and how many people follow it. */
  salesSum?: number
  collectSum?: number
  /** Where it stands or is sent from: longitude, latitude (gcj02) and address. */
  coordinate?: [longitude: number, latitude: number, address: string]
}

/** One saleable variant. */
export interface SkuVO {
  id: string
  /** JSON text of a record from specification to value, in the order in which they are shown. */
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
  /** Markup. */
  detail?: string
  /** Promises, joined by "," */
  afterSale?: string
  /** The form for a measuring visit, if one can be booked. */
  measureId?: string
  ynMeasure?: 0 | 1
  buyLogList?: BuyLogVO[]
  salasMan?: SalesConsultantVO
  /** When a machine can be looked at. */
  seeTime?: string
  eventReportData?: EventReportVO[]
  faqList?: GoodsFaqVO[]
  faqNum?: number
  commentList?: GoodsCommentVO[]
  commentNum?: number
}

export interface BuyLogVO {
  /** The buyer, as others may see it. */
  name: string
  buyTime: string
  /** The variant's `field`. */
  sku?: string
}

export interface SalesConsultantVO {
  id: string
  avatar?: string
  username?: string
  /** How many people were taken to see machines, and how many machines were sold. */
  customerSum?: number
  dealSum?: number
  /** Markup. */
  introduce?: string
}

/** What an inspection of a machine found, a group at a time. */
export interface EventReportVO {
  title: string
  items: EventReportItemVO[]
}
export interface EventReportItemVO {
  name: string
  checked?: boolean | 0 | 1
  /** What is wrong with it, in words and pictures; links are joined by "," */
  remark?: string
  imageUrl?: string
}

/** A question, or one of its answers. */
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
  /** 0 under review, 1 passed; any other value is refused. */
  examined: number
}

export interface GoodsCommentVO {
  avatar?: string
  userName?: string
  /** Stars, from 0 to 5. */
  commentStart?: number
  commentText?: string
  /** The bought variant's. */
  field?: string
  /** Links, joined by "," */
  image?: string
  createTime: string
}

export interface MallHomeVO {
  categoryVOS?: { id: string; name: string; image: string }[]
  /** What sells best. */
  salesSumVOS?: GoodsRowVO[]
  newsGoodsVOS?: GoodsRowVO[]
}

/** Three levels deep; only the last has pictures. */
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

/** A field of the form that comes before a measuring visit. Other properties go back as they came. */
export interface MeasureFieldVO {
  fieldType: string
  fieldName?: string
  /** The options, joined by "," */
  items?: string
  /** The answer: a list where several can be ticked. */
  value?: string | string[]
}

export interface MeasureSaveVO {
  measureId: string
  goodsId: string
  goodsNature: GoodsNature
  measureFields?: MeasureFieldVO[]
  /** The same as JSON text. */
  modelJson?: string
  /** When somebody should come; `value` is the same. */
  appointmentTime?: string
  value?: string
}

/** A visit to a machine, together with its sales consultant. */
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
  /** The model that the user wants to see, by its text and, unless it is another one, by its id. */
  skuValue?: string
  skuId?: string
}

export interface AppointmentVO {
  id: string
  /** 1 a measuring; all others are visits to a machine. */
  appointmentType: number
  createTime: string
  appointmentTime?: string
  userName?: string
}

/** An appointment with what was filled in for it. */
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

/** A line of an order that is still to be made. */
export interface OrderItemVO {
  /** The row of the cart that it comes from. */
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

/** Types travel as the words that are shown. Who wants no invoice sends none. */
export interface InvoiceVO {
  /** Of an invoice that was kept with its order. */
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

/** An order holds one kind of goods. What its codes mean together is told in `mallOrders.ts`. */
export interface MallOrderVO {
  orderNo: string
  /** 0 not paid, 1 paid, 2 being refunded, 3 refunded, 4 refund failed */
  payStatus: number
  /** 0 made, 1 cancelled, 2 finished, 3 in after-sale, 4 after-sale finished */
  orderStatus: number
  /** 0 not sent, 1 sent, 7 received; a return: 2 asked for, 3 agreed, 4 sent, 5 received, 6 finished, 8 failed */
  logisticsStatus: number
  /** 2: the request for the money, or for the return, was refused. */
  refundFeeStatus?: number
  refundGoodsStatus?: number
  /** 1: the deal is closed for the buyer; 2: for good. */
  finishStatus?: number
  commentStatus?: number
  /** 11 and 22: cancelled for it was not paid in time; 20 and 17: a refused refund or return that stays refused. */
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
  /** Of all pieces, except among the user's evaluations: there it is the price of one. */
  goodsPrice: number
  /** The variant's `field`. */
  sku?: string
  logisticsCompany?: string
  logisticsNo?: string
  refundGoodsLogisticsCompany?: string
  refundGoodsLogisticsNo?: string
  /** What failed, ":", and why. */
  refundFeeRemark?: string
  refundGoodsRemark?: string
  takeUser?: string
  takePhone?: string
  takeRegion?: string
  takeAddress?: string
  invoice?: InvoiceVO
  goodsComments?: GoodsCommentVO[]
}

/** What the cashier takes money for. */
export interface PayableOrderVO {
  orderNo: string
  /** In fen. */
  goodsPrice: number
  /** How many seconds of the time to pay are over. */
  timeout: number
}

/** The body of all three requests for money or goods back. */
export interface RefundVO {
  orderNo: string
  remake: string
  refundGoodsReason?: string
  /** Links, joined by "," */
  refundGoodsReasonImage: string
  logisticsCompany?: string
  logisticsNo?: string
}

/** Points for an order: its yuan / `returnRate` * `currencyValue`. */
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
  /** Why they came or went, a value of `IntegralBusType`. */
  busType: number
  /** Without a sign. */
  total: number
  createTime: string
  logNo: string
  /** What was left afterwards. */
  surplusTotal?: number
  order?: { realPrice?: number | string; brand?: string }
  orderGoods?: { id: string; goodsName: string; specifications?: string; goodsSum: number; thumbnail?: string }
}

export interface ScoreSkuVO extends SkuVO {
  /** What it costs elsewhere, in yuan. */
  originalePrice?: number
}

/** Goods that are had for points: `price` counts these. */
export interface ScoreGoodsVO {
  id: string
  name: string
  brand?: string
  price: number
  thumbnail?: string
  gallery?: string
  skus?: ScoreSkuVO[]
  /** Markup. */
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

  // What is the user's own. Where a removal takes `ids`, they go in its query.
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
  /** Answers the number by which all that was ordered together is paid; no list tells it. */
  orderCreate: path<{ combinedSn: string }>('/api/mall-api/order/submit'),
  orderfresh: path<PayableOrderVO>('/api/mall-api/order/fresh'),
  /** Answers what the payment app or the wallet wants to see. */
  orderPay: path<string>('/api/mall-api/order/pay'),
  paypwdmanager: path<{ numPwd?: string } | null>('/api/base/paypwdmanager/detail'),
  balancePay: path<null>('/api/base/manager/pay'),
  orderList: path<PageVO<MallOrderVO>>('/api/mall-api/order/list'),
  orderInfo: path<MallOrderVO>('/api/mall-api/order/detail'),
  orderCancel: path<null>('/api/mall-api/order/cancel'),
  orderDelete: path<null>('/api/mall-api/order/hide_order'),
  confirmLogisticstake: path<null>('/api/mall-api/order/confirm_logistics_take'),

  // Money or goods back
  applyRefundAmount: path<null>('/api/mall-api/order/apply_refund_amount'),
  applyLogisticsRefund: path<null>('/api/mall-api/order/apply_logistics_refund'),
  logisticsRefundSend: path<null>('/api/mall-api/order/logistics_refund_send'),
  cancelApplyRefundAmount: path<null>('/api/mall-api/order/cancel_apply_refund_amount'),
  cancelApplyRefundGoods: path<null>('/api/mall-api/order/cancel_apply_refund_goods'),

  // Evaluations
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
