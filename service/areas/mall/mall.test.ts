// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Mall } from '../../../src/api/mall.ts'
import { leStatus, type MallOrderStatus } from '../../../src/api/mallOrders.ts'
import type { Path } from '../../../src/api/path.ts'
import { worldOf } from '../../kit.ts'
import { testPhone } from '../../testPhone.ts'
import { setPayPassword, walletOf } from '../../wallet.ts'

// The fake clock lets a test skip the minute before shipping and the wait for the merchant's
// answer.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A buyer with 1000 yuan, and one order of so many helmets. */
async function buyer(goodsSum = 2) {
  const phone = testPhone()
  await phone.signIn()
  const { data: addresses } = await phone.get(Mall.addressList)
  // The reply's type has no `userId`, but the stored row is sent whole, so the cast can read it.
  const { userId } = addresses[0] as unknown as { userId: string }
  const wallet = walletOf(worldOf(phone.headers.get('x-world')!), userId)
  setPayPassword(wallet, '246810')
  // The wallet counts in hundredths of a yuan.
  wallet.total = 100_000
  const { data: found } = await phone.get(Mall.goodsList, { keyword: 'V 型透气' })
  // A function rather than a value, so that each call sees the current stock and reviews.
  const goods = async () => (await phone.get(Mall.goodsDetails, { id: found.records[0]!.id })).data
  const { skus } = await goods()
  const items = [{ skuId: skus![0]!.id, goodsSum, goodsNature: 0 }]
  const { data } = await phone.post(Mall.orderCreate, { items, addressId: addresses[0]!.id })
  // The number of the checkout is what gets paid; the other actions use the order's own number,
  // taken from the newest record.
  const { combinedSn: orderNo } = data
  const { records } = (await phone.get(Mall.orderList)).data
  const order = async () => (await phone.get(Mall.orderInfo, { orderNo: records[0]!.orderNo })).data
  const balancePay = (body: string) => phone.post(Mall.balancePay, new URLSearchParams({ body, password: '246810' }))
  return {
    phone,
    wallet,
    goods,
    orderNo,
    order,
    state: async () => leStatus(await order()),
    // Looks up the order's number on each call and returns the reply's code, so tests can expect
    // 400 as easily as 200.
    send: async (path: Path<null>, sent = {}) =>
      Number((await phone.post(path, { orderNo: (await order()).orderNo, ...sent })).code),
    pay: async (payWay = 9) => phone.post(Mall.orderPay, { orderNo, payWay }),
    balancePay,
    /** Paid from the wallet, and sent unless `wait` is shorter. */
    async bought(wait = 60_000) {
      // The reply to a wallet payment is the bill that `balancePay` needs. Moving the clock by
      // 60,000 ms then fires the shipping timer, while a wait of 0 leaves the order at
      // `WAIT_SHIP`.
      const { data } = await phone.post(Mall.orderPay, { orderNo, payWay: 9 })
      await balancePay(data)
      await vi.advanceTimersByTimeAsync(wait)
    },
  }
}

/**
 * `state` is expected right after the call, `afterwards` once the merchant has answered.
 */
type Step = [call: Path<null>, sent: object, state: MallOrderStatus, afterwards?: MallOrderStatus]
const { applyRefundAmount, applyLogisticsRefund, logisticsRefundSend, cancelApplyRefundGoods } = Mall
const parcel = { logisticsCompany: '德邦', logisticsNo: 'DPK36' }
/**
 * The second reason contains "驳回", which makes the merchant refuse; the first one is accepted.
 */
const [stays, no] = [{ refundGoodsReason: '买多了' }, { refundGoodsReason: '请驳回' }]

// The last number is the final balance. Two helmets at 1850 cost 3700, so 96,300 remain if the
// goods are kept and 100,000 if the money comes back.
test.each<[name: string, wait: number, steps: Step[], wallet: number]>([
  ['money back', 0, [[applyRefundAmount, stays, 'WAIT_REFUND', 'SUCCESS_REFUND']], 100_000],
  [
    'no money back, and the goods come after all',
    0,
    [
      [applyRefundAmount, no, 'WAIT_REFUND', 'FAIL_REFUND'],
      [Mall.cancelApplyRefundAmount, {}, 'WAIT_SHIP'],
    ],
    96_300,
  ],
  [
    'goods back',
    60_000,
    [
      [applyLogisticsRefund, stays, 'WAIT_SALESRETURN', 'CONSENT_SALESRETURN'],
      [logisticsRefundSend, parcel, 'WAIT_MERCHANT', 'SUCCESS_SALESRETURN'],
    ],
    100_000,
  ],
  [
    'goods not taken back, and kept',
    60_000,
    [
      [applyLogisticsRefund, no, 'WAIT_SALESRETURN', 'FAIL_SALESRETURN'],
      [Mall.confirmLogisticstake, {}, 'COMPLETED'],
      [applyLogisticsRefund, stays, 'WAIT_SALESRETURN'],
      [cancelApplyRefundGoods, {}, 'COMPLETED'],
    ],
    96_300,
  ],
])('%s', async (_, wait, steps, total) => {
  const { bought, send, state, wallet } = await buyer()
  await bought(wait)
  for (const [call, sent, at, afterwards] of steps) {
    expect(await send(call, sent)).toBe(200)
    expect(await state()).toBe(at)
    // Without `afterwards` the next step follows at once, so a withdrawal can overtake the
    // merchant's answer.
    if (!afterwards) continue
    // Five seconds are enough for the answer and well short of the minute that shipping takes.
    await vi.advanceTimersByTimeAsync(5000)
    expect(await state()).toBe(afterwards)
  }
  expect(wallet.total).toBe(total)
})

test('an order is paid once, whichever way, and only by its buyer', async () => {
  const { phone, pay, balancePay, wallet, state, orderNo } = await buyer()
  // Both bills are made while the order is unpaid, so the wallet bill is still at hand after the
  // other payment.
  const { data: bill } = await pay()
  const { data: wechat } = await pay(3)
  // Another member knows the order number but finds no such order among their own.
  await phone.signIn('13800138001')
  expect(await pay()).toMatchObject({ code: 400 })
  expect(await phone.get(Mall.orderInfo, { orderNo })).toMatchObject({ code: 400 })
  await phone.signIn()
  // What remains of the reply without its prefix is the path that reports the payment.
  const notify = () => phone.post(wechat.replace('stand-in ', '') as Path<null>)
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await notify()
  // The same payment is reported twice, and the order must still end up as paid once.
  await notify()
  vi.advanceTimersByTime(1500)
  vi.useRealTimers()
  expect(await state()).toBe('WAIT_SHIP')
  // The older bill was valid when it was made, so paying has to check the order again. The balance
  // below shows that nothing was taken.
  expect(await balancePay(bill)).toMatchObject({ code: 400 })
  expect(await pay()).toMatchObject({ code: 400 })
  expect(wallet.total).toBe(100_000)
})

test('an order takes its goods out of the stock and, when it is cancelled, gives them back', async () => {
  const { phone, goods, send, state } = await buyer(5)
  const stock = async () => (await goods()).skus![0]!.stock
  // Read after the order was placed, so the five helmets are already missing from it.
  const left = await stock()
  expect(await send(Mall.orderCancel)).toBe(200)
  expect([await state(), await stock()]).toEqual(['CANCEL', left + 5])
  const { id: skuId, stock: all } = (await goods()).skus![0]!
  const add = (goodsSum: number) => phone.post(Mall.cartReload, { skuId, goodsSum })
  // Tests the border: one more than the stock is refused, exactly the stock is accepted. The stock
  // must not exceed 99, or the cart's own limit would refuse the second call too.
  expect(await add(all + 1)).toMatchObject({ code: 400 })
  expect(await add(all)).toMatchObject({ code: 200 })
})

test('nothing can be paid any more after five days', async () => {
  const { phone, pay, state } = await buyer()
  // Moves the date without firing timers. The order stays at `WAIT_PAY`, so the refusal comes from
  // its age and not from a change of state.
  vi.setSystemTime(Date.now() + 5 * 86_400_000)
  await phone.signIn()
  expect(await pay()).toMatchObject({ code: 400 })
  expect(await state()).toBe('WAIT_PAY')
})

test('goods are reviewed once, after they came; the review stands with the goods', async () => {
  const { bought, send, goods, phone } = await buyer()
  const review = { commentStart: 4, commentText: '戴着不压头' }
  await bought()
  // The goods are shipped but not yet confirmed as received, so a review is too early.
  expect(await send(Mall.orderCommentCreate, review)).toBe(400)
  expect(await send(Mall.confirmLogisticstake)).toBe(200)
  expect(await send(Mall.orderCommentCreate, review)).toBe(200)
  expect(await send(Mall.orderCommentCreate, review)).toBe(400)
  expect((await goods()).commentList![0]).toMatchObject(review)
  const { data } = await phone.get(Mall.orderComment, { commentStatus: 1 })
  // The order cost 3700 for two, so `goodsPrice` is the price of one here.
  expect(data.records[0]).toMatchObject({ goodsPrice: 1850, goodsComments: [review] })
})

test('points are spent once, and never more than there are', async () => {
  const { phone } = await buyer()
  const points = async () => (await phone.get(Mall.scoreStatistics)).data.total
  const before = await points()
  const { data: addresses } = await phone.get(Mall.addressList)
  const { data: goods } = await phone.get(Mall.scoreGoodsList)
  const { data: gift } = await phone.get(Mall.scoreGoodsDetails, { id: goods.records[0]!.id })
  // Each call places a new order, to be paid with points (7). That is why the first one is kept
  // and paid twice below.
  const exchange = async (goodsSum: number) => {
    const items = [{ skuId: gift.skus![0]!.id, goodsSum, goodsNature: 3 }]
    const { data } = await phone.post(Mall.orderCreate, { items, addressId: addresses[0]!.id })
    return { orderNo: data.combinedSn, payWay: 7 }
  }
  const order = await exchange(2)
  expect(await phone.post(Mall.orderPay, order)).toMatchObject({ code: 200 })
  expect(await phone.post(Mall.orderPay, order)).toMatchObject({ code: 400 })
  // Two gifts cost 240 points, so one costs 120. The second payment of the same order took
  // nothing.
  expect(await points()).toBe(before - 240)
  const { data: entry } = await phone.get(Mall.scoreInfo, { orderNo: order.orderNo })
  expect(entry).toMatchObject({ total: 240, surplusTotal: before - 240 })
  // Nine gifts would need 1080 points; the refusal must leave the balance as it was.
  expect(await phone.post(Mall.orderPay, await exchange(9))).toMatchObject({ code: 400 })
  expect(await points()).toBe(before - 240)
})
