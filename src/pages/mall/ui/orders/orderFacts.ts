import type { MallOrderVO } from '@/api/mall'
import { isOverdue, leStatus, orderTime, orderTitleFunction, stateOf, type MallOrderStatus } from '@/api/mallOrders'
import type { Stage } from '@/api/types'
import { formatDate } from '@/utils/tool'

// Texts about an order, depending on its status.

const isIn = (order: MallOrderVO, ...states: MallOrderStatus[]) => states.some((state) => state === leStatus(order))
const isSent = (order: MallOrderVO) => isIn(order, 'WAIT_RECEIVE', 'COMPLETED') || stateOf(order).back === 'goods'
const isSentBack = (order: MallOrderVO) => isIn(order, 'WAIT_MERCHANT', 'SUCCESS_SALESRETURN')
const timeOf = (time?: string) => formatDate(time, 'yyyy-MM-dd hh:mm')
/** Splits the reason for a rejection, "label:cause". */
const partsOf = (remark?: string) => (remark ?? '').split(':')
const compact = <T extends object | string>(rows: (T | false)[]) => rows.filter((row): row is T => row !== false)

/** The status of the order. The one of a refund comes from `afterSale`. */
export function headline(order: MallOrderVO): Stage {
  const { mark = '', back } = stateOf(order)
  return { name: orderTitleFunction(order), mark: back ? '' : mark }
}

/** The status of a refund or return. */
export function afterSale(order: MallOrderVO): Stage | undefined {
  const { name = '', mark = '', back } = stateOf(order)
  if (!back) return
  if (isIn(order, 'FAIL_REFUND')) return { name: `退款失败-${partsOf(order.refundFeeRemark)[0]}`, mark }
  if (isIn(order, 'FAIL_SALESRETURN')) return { name: `退货失败-${partsOf(order.refundGoodsRemark)[0]}`, mark }
  return { name, mark }
}

/** The last lines of an order in the list. */
export function cardLines(order: MallOrderVO): string[] {
  const {
    logisticsCompany = '',
    logisticsNo = '',
    refundGoodsLogisticsCompany = '',
    refundGoodsLogisticsNo = '',
  } = order
  const { label, time } = orderTime(order)
  return compact([
    isSent(order) && !isIn(order, 'SUCCESS_SALESRETURN') && `商家发货:（${logisticsCompany}） ${logisticsNo}`,
    isSentBack(order) && `用户退货:（${refundGoodsLogisticsCompany}） ${refundGoodsLogisticsNo}`,
    isIn(order, 'CANCEL') && isOverdue(order) ? '支付超时' : `${label}:${timeOf(time)}`,
  ])
}

/** The line below the headline of the order's page. */
export function progress(order: MallOrderVO) {
  if (isIn(order, 'WAIT_SHIP')) return '等待商家发货中'
  if (isIn(order, 'WAIT_RECEIVE')) return '商家已发货'
  if (isIn(order, 'CANCEL')) return isOverdue(order) ? '支付超时' : ''
  if (isIn(order, 'FAIL_REFUND')) return '退款失败'
  return afterSale(order)?.name ?? ''
}

export interface Fact {
  label: string
  value: string
  /** The text for the clipboard. It adds a button "复制". */
  copy?: string
}
const parcel = (label: string, company = '', number = ''): Fact => ({
  label,
  value: `（${company}）${number}`,
  copy: company + number,
})

export function orderFacts(order: MallOrderVO): Fact[] {
  const { orderNo, createTime, cancelTime, payTime, logisticsCompany, logisticsNo } = order
  const paid = isIn(order, 'CANCEL')
    ? { label: '取消时间:', value: timeOf(cancelTime) }
    : { label: '付款时间:', value: timeOf(payTime) }
  return compact([
    { label: '订单编号:', value: orderNo, copy: orderNo },
    { label: '下单时间:', value: timeOf(createTime) },
    !!leStatus(order) && !isIn(order, 'WAIT_PAY') && paid,
    isSent(order) && parcel('商家发货:', logisticsCompany, logisticsNo),
  ])
}

export function refundFacts(order: MallOrderVO): Fact[] {
  const [, cause] = partsOf(order.refundFeeRemark)
  const label = stateOf(order).back === 'money' ? '退款' : '退货'
  return compact([
    { label: `${label}申请时间:`, value: timeOf(order.applyRefundFeeTime || order.applyRefundGoodsTime) },
    isIn(order, 'SUCCESS_REFUND') && { label: '退款成功时间:', value: timeOf(order.refundFeeSuccessTime) },
    isIn(order, 'SUCCESS_SALESRETURN') && { label: '退货成功时间:', value: timeOf(order.refundGoodsSuccessTime) },
    isSentBack(order) && parcel('用户发货:', order.refundGoodsLogisticsCompany, order.refundGoodsLogisticsNo),
    isIn(order, 'FAIL_REFUND') && { label: '退款失败', value: `失败原因：${cause ?? '暂无原因'}` },
    isIn(order, 'FAIL_SALESRETURN') && {
      label: '退货失败',
      value: `失败原因：${partsOf(order.refundGoodsRemark).at(-1) || '暂无原因'}`,
    },
  ])
}
