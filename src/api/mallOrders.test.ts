/*
 * Runs a table of orders through the state, title, button and review functions and compares the
 * results. Each row's codes become an order, and its state decides most of the other columns, so
 * one wrong state can fail several of them. The last test covers orders whose codes match no
 * state.
 */
import { expect, test } from 'vitest'
import type { MallOrderVO } from './mall'
import { buttonsOf, leStatus, mayReview, orderOptions, orderStatus, orderTime, orderTitleFunction } from './mallOrders'

/**
 * The split leaves strings, so '1,0,0' gives payStatus '1'. Fields in `more` come last and would
 * override the codes.
 */
const order = (codes: string, more: object = {}) => {
  const [payStatus, orderStatus, logisticsStatus] = codes.split(',')
  return { payStatus, orderStatus, logisticsStatus, ...more } as unknown as MallOrderVO
}
/**
 * Labels follow the key order of `orderOptions`, not the state's own list: WAIT_PAY lists `btnPay`
 * first, yet 取消订单 is expected first.
 */
const labels = (told: MallOrderVO) => buttonsOf(told).map((button) => orderOptions[button].label)

// A refusal flag outranks the codes: '2,3,0' alone is WAIT_REFUND, but with `refundFeeStatus` 2 or
// '2' it is FAIL_REFUND. `finishStatus` 2 hides the buttons of a state, though not those offered
// after a refusal.
test.each<[codes: string, more: object, state: string | undefined, title: string, labels: string, review: boolean]>([
  ['0,0,0', {}, 'WAIT_PAY', '待付款', '取消订单 去付款', false],
  ['0,0,0', { finishStatus: 2 }, 'WAIT_PAY', '待付款', '', true],
  ['1,0,0', {}, 'WAIT_SHIP', '待发货', '申请退款', false],
  ['1,0,1', {}, 'WAIT_RECEIVE', '待收货', '申请退货 确认收货', false],
  ['1,0,1', { finishStatus: 1 }, 'WAIT_RECEIVE', '待收货', '申请退货 确认收货', true],
  ['1,2,7', {}, 'COMPLETED', '交易完成', '申请退货', true],
  ['1,2,7', { commentStatus: 1 }, 'COMPLETED', '交易完成', '申请退货', false],
  ['0,1,0', {}, 'CANCEL', '已取消', '删除订单 再次购买', false],
  ['2,3,0', {}, 'WAIT_REFUND', '待发货', '撤销退款申请', false],
  ['3,4,0', {}, 'SUCCESS_REFUND', '待发货', '删除订单', false],
  ['2,3,0', { refundFeeStatus: 2, refundGoodsStatus: 2 }, 'FAIL_REFUND', '待发货', '撤销退款申请', false],
  ['2,3,0', { refundFeeStatus: '2', finishStatus: 2 }, 'FAIL_REFUND', '待发货', '撤销退款申请', true],
  ['2,3,0', { refundFeeStatus: 2, globalStatus: 20 }, 'FAIL_REFUND', '待发货', '', false],
  ['1,3,2', {}, 'WAIT_SALESRETURN', '待收货', '撤销退货申请', false],
  ['1,3,3', { finishStatus: 1 }, 'CONSENT_SALESRETURN', '已完成', '撤销退货申请 已寄回', true],
  ['1,3,5', {}, 'WAIT_MERCHANT', '待收货', '', false],
  ['3,4,6', { commentStatus: 1, finishStatus: 1 }, 'SUCCESS_SALESRETURN', '已完成', '删除订单', false],
  ['1,3,2', { refundGoodsStatus: 2 }, 'FAIL_SALESRETURN', '待收货', '撤销退货申请 确认收货', false],
  ['1,3,2', { refundGoodsStatus: 2, finishStatus: 1, globalStatus: 17 }, 'FAIL_SALESRETURN', '已完成', '', true],
  ['1,1,0', {}, undefined, '', '', false],
])('codes %s with %o: %s', (codes, more, state, title, buttons, review) => {
  const told = order(codes, more)
  expect(leStatus(told)).toBe(state)
  expect(orderTitleFunction(told)).toBe(title)
  expect(labels(told).join(' ')).toBe(buttons)
  expect(mayReview(told)).toBe(review)
})

test('an order without codes has no state', () => {
  // The missing code joins to ',0,0', which no state lists.
  expect(orderStatus(undefined, 0, 0)).toBeUndefined()
  expect(orderTime({ payTime: '2026-03-14 16:09:00' } as MallOrderVO)).toEqual({
    label: '付款时间',
    time: '2026-03-14 16:09:00',
  })
})
