import { Mall, type MallOrderVO } from './mall.ts'
import type { Path } from './path.ts'
import type { Stage } from './types.ts'

export interface OrderOption {
  label: string
  /** Shown as the primary button. */
  primary?: true
  /** The question before `call`. Buttons without `call` open a page. */
  ask?: string
  call?: Path<null>
}
/** What a buyer can do with an order, in the order in which the buttons are shown. */
export const orderOptions = {
  btnCanCel: { label: '取消订单', ask: '您确定要取消该订单吗？', call: Mall.orderCancel },
  btnRefund: { label: '申请退款' },
  btnRevocaRefund: { label: '撤销退款申请', ask: '您确定要撤销退款申请吗？', call: Mall.cancelApplyRefundAmount },
  btnSalesReturn: { label: '申请退货' },
  btnRevocaSalesReturn: { label: '撤销退货申请', ask: '您确定要撤销退货申请吗？', call: Mall.cancelApplyRefundGoods },
  btnDelete: { label: '删除订单', ask: '您确定要删除该订单吗？', call: Mall.orderDelete },
  btnSend: { label: '已寄回' },
  btnPay: { label: '去付款', primary: true },
  btnService: { label: '确认收货', primary: true, ask: '您确定收货吗？', call: Mall.confirmLogisticstake },
  btnBuyAgain: { label: '再次购买', primary: true },
} satisfies Record<string, OrderOption>
export type OrderButton = keyof typeof orderOptions

type TimeField = Extract<keyof MallOrderVO, `${string}Time`>
type Moment = [label: string, field: TimeField]
interface OrderState extends Stage {
  /** Payment, order and logistics status. Empty for refused refunds, which have a flag instead; see `leStatus`. */
  codes: string[]
  buttons: OrderButton[]
  /** "money": refund before shipping; "goods": return of the goods. */
  back?: 'money' | 'goods'
  /** The time to show; by default the time of payment. */
  time?: Moment
  /** How long the buyer can act, and from when on. */
  limit?: [from: TimeField, seconds: number]
}

const day = 86_400
const paid: Moment = ['付款时间', 'payTime']
const returnRequested: Moment = ['退货申请时间', 'applyRefundGoodsTime']

/** The states of an order, with everything that depends on them. */
export const MallOrderStatus = {
  WAIT_PAY: {
    codes: ['0,0,0'],
    name: '待付款',
    mark: 'wait',
    buttons: ['btnPay', 'btnCanCel'],
    time: ['下单时间', 'createTime'],
    limit: ['createTime', 5 * day],
  },
  WAIT_SHIP: { codes: ['1,0,0'], name: '待发货', mark: '', buttons: ['btnRefund'] },
  WAIT_RECEIVE: { codes: ['1,0,1'], name: '待收货', mark: 'good', buttons: ['btnService', 'btnSalesReturn'] },
  COMPLETED: { codes: ['1,2,7'], name: '交易完成', mark: 'good', buttons: ['btnSalesReturn'] },
  CANCEL: {
    codes: ['0,1,0'],
    name: '已取消',
    mark: '',
    buttons: ['btnDelete', 'btnBuyAgain'],
    time: ['取消时间', 'cancelTime'],
  },
  WAIT_REFUND: {
    codes: ['2,3,0'],
    name: '退款申请中',
    mark: 'wait',
    buttons: ['btnRevocaRefund'],
    back: 'money',
    time: ['退款申请时间', 'applyRefundFeeTime'],
  },
  SUCCESS_REFUND: {
    codes: ['3,4,0'],
    name: '退款成功',
    mark: 'good',
    buttons: ['btnDelete'],
    back: 'money',
    time: ['退款到账时间', 'refundFeeSuccessTime'],
  },
  FAIL_REFUND: { codes: [], name: '退款失败', mark: 'bad', buttons: [], back: 'money' },
  WAIT_SALESRETURN: {
    codes: ['1,3,2'],
    name: '发起退货，等待商家处理',
    mark: 'wait',
    buttons: ['btnRevocaSalesReturn'],
    back: 'goods',
    time: returnRequested,
  },
  CONSENT_SALESRETURN: {
    codes: ['1,3,3'],
    name: '同意退货，请寄回商品',
    mark: 'wait',
    buttons: ['btnRevocaSalesReturn', 'btnSend'],
    back: 'goods',
    time: returnRequested,
    limit: ['agreeGoodsTime', 7 * day],
  },
  WAIT_MERCHANT: { codes: ['1,3,4', '1,3,5', '1,3,6'], name: '退货中', mark: 'wait', buttons: [], back: 'goods' },
  SUCCESS_SALESRETURN: {
    codes: ['3,4,6'],
    name: '退货退款成功',
    mark: 'good',
    buttons: ['btnDelete'],
    back: 'goods',
    time: ['退款成功时间', 'refundGoodsSuccessTime'],
  },
  FAIL_SALESRETURN: { codes: [], name: '退货退款失败', mark: 'bad', buttons: [], back: 'goods' },
} satisfies Record<string, OrderState>
export type MallOrderStatus = keyof typeof MallOrderStatus

const states: Record<MallOrderStatus, OrderState> = MallOrderStatus
const names = Object.keys(MallOrderStatus) as MallOrderStatus[]
const is = (value: unknown, code: number) => Number(value) === code
export const stateOf = (order: MallOrderVO): Partial<OrderState> => states[leStatus(order)!] ?? {}

/** Undefined for unknown combinations. */
export const orderStatus = (payStatus: unknown, orderStatus: unknown, logisticsStatus: unknown) =>
  names.find((name) => states[name].codes.includes([payStatus, orderStatus, logisticsStatus].join()))

export function leStatus(order: MallOrderVO): MallOrderStatus | undefined {
  if (is(order.refundFeeStatus, 2)) return 'FAIL_REFUND'
  if (is(order.refundGoodsStatus, 2)) return 'FAIL_SALESRETURN'
  return orderStatus(order.payStatus, order.orderStatus, order.logisticsStatus)
}

/** The order's progress without its refund, which is shown separately. */
export function orderTitleFunction(order: MallOrderVO) {
  const { name = '', back } = stateOf(order)
  if (back === 'money') return '待发货'
  if (back === 'goods') return Number(order.finishStatus) ? '已完成' : '待收货'
  return name
}

/** The time to show for an order, with its label: "付款时间". */
export function orderTime(order: MallOrderVO) {
  const [label, field] = stateOf(order).time ?? paid
  return { label, time: order[field] }
}

/** Cancelled because it was not paid in time. */
export const isOverdue = (order: MallOrderVO) => [11, 22].includes(Number(order.globalStatus))

/** After a refused refund or return, the buyer can withdraw the request or confirm the receipt. */
const afterRefusal: { [button in OrderButton]?: (order: MallOrderVO) => boolean } = {
  btnRevocaRefund: (order) => leStatus(order) === 'FAIL_REFUND' && !is(order.globalStatus, 20),
  btnRevocaSalesReturn: (order) => leStatus(order) === 'FAIL_SALESRETURN' && !is(order.globalStatus, 17),
  btnService: (order) => leStatus(order) === 'FAIL_SALESRETURN' && !Number(order.finishStatus),
}

export const buttonsOf = (order: MallOrderVO) =>
  (Object.keys(orderOptions) as OrderButton[]).filter(
    (button) =>
      (!is(order.finishStatus, 2) && stateOf(order).buttons?.includes(button)) || afterRefusal[button]?.(order),
  )

export const mayReview = (order: MallOrderVO) =>
  !Number(order.commentStatus) && (leStatus(order) === 'COMPLETED' || !!Number(order.finishStatus))
