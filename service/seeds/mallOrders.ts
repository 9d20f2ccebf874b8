// The orders of 罗建国, at least one in each possible state.
import type { InvoiceVO, MallOrderVO, SkuVO } from '../../src/api/mall.ts'
import type { MallOrderStatus } from '../../src/api/mallOrders.ts'
import { daysAgo, minutesAgo, seedId } from '../kit.ts'
import { goodsNamed } from './buyers.ts'
import { goneGoods, seedComments, type Goods } from './goods.ts'

/**
 * An order before it becomes a record: goods and sku are the resolved objects, not ids, and the
 * state stays outside of fields.
 */
interface SeedOrder {
  state: MallOrderStatus
  goods: Goods
  sku: SkuVO
  goodsSum: number
  /** Further fields of the record. */
  fields: Partial<MallOrderVO & { combinedSn: string }> & { createTime: string }
}

/**
 * One object serves every order that names it, so changing it through one order would show in the
 * others.
 */
const invoice: InvoiceVO = {
  id: seedId('invoice'),
  invoiceType: '普通发票',
  titleType: '企业',
  invoiceTitle: '贵阳砺垣建设工程有限公司',
  taxNumber: '91520115MA6DL0K77X',
  bankName: '贵阳银行观山湖支行',
  content: '商品明细',
}
/**
 * Spread into the FAIL_REFUND and FAIL_SALESRETURN orders respectively, on top of the state that
 * order() sets.
 */
const [noRefund, noReturn] = [{ payStatus: 4 }, { payStatus: 1, logisticsStatus: 8 }]
/**
 * All orders with a parcel carry this same tracking number, so the number cannot identify an
 * order.
 */
const parcel = { logisticsCompany: '顺丰', logisticsNo: 'SF1438820561' }
/**
 * Its keys differ from those of parcel, so a returned order holds both the outward and the return
 * shipment.
 */
const sentBack = { refundGoodsLogisticsCompany: '德邦', refundGoodsLogisticsNo: 'DPK3602281947' }

/** Finds the goods by a word in their name, and the variant by its number. */
type What = [
  goods: string | Goods,
  sku: number,
  goodsSum: number,
  fields?: Partial<MallOrderVO & { combinedSn: string }>,
]

/**
 * The base of every seed order; order() calls it too and replaces the state. The given fields are
 * spread last, so a createTime among them would win over the argument.
 */
function unpaid(createTime: string, ...[word, sku, goodsSum, fields]: What): SeedOrder {
  // A Goods object skips the lookup by name, which is how goneGoods gets into the list.
  const goods = typeof word === 'string' ? goodsNamed(word) : word
  // The variant number counts from 0, so 2 is the third variant. A number past the end raises no
  // error here and leaves sku undefined.
  return { state: 'WAIT_PAY', goods, sku: goods.skus[sku]!, goodsSum, fields: { createTime, ...fields } }
}
/**
 * For every state except WAIT_PAY: it would stamp a payTime on an unpaid order, so those go
 * through unpaid() directly.
 */
function order(state: MallOrderStatus, days: number, ...what: What): SeedOrder {
  // The fields are taken out of the line so that payTime can be put in front of them; an explicit
  // payTime in the list would still win.
  const { fields, ...line } = unpaid(daysAgo(days, '09:26:00'), ...what)
  // Payment follows five minutes after the order, 09:26 and 09:31. Cancelled orders were never
  // paid and get undefined.
  const payTime = state === 'CANCEL' ? undefined : daysAgo(days, '09:31:00')
  return { ...line, state, fields: { payTime, ...fields } }
}
/**
 * Pass the same word as for the order itself, or the review belongs to other goods. The index
 * counts from 0, so 4 needs at least five seeded comments for those goods.
 */
const reviewed = (word: string, i: number) => ({
  commentStatus: 1,
  goodsComments: [seedComments(goodsNamed(word))[i]!],
})

/**
 * Shared by the first two orders, which were also placed at the same minute. It is made once on
 * loading, while the orders and their times are built anew at each call of seedOrders.
 */
const combinedSn = seedId('mall order together')

/** Newest first. */
export const seedOrders = (): SeedOrder[] => [
  unpaid(minutesAgo(19), '铜芯电线 BV 2.5', 0, 3, { combinedSn }),
  unpaid(minutesAgo(19), '净味乳胶漆', 0, 2, { combinedSn }),
  unpaid(daysAgo(1, '16:40:00'), goneGoods, 0, 20, { onOff: 0 }),
  order('WAIT_SHIP', 1, '断桥铝系统窗', 0, 12, { invoice }),
  order('WAIT_SHIP', 1, '激光测距仪', 0, 1),
  order('WAIT_REFUND', 2, '净味乳胶漆', 0, 2, { applyRefundFeeTime: daysAgo(1, '08:15:00') }),
  order('WAIT_RECEIVE', 3, 'V 型透气', 0, 20, parcel),
  order('WAIT_RECEIVE', 4, '工具箱', 0, 2, parcel),
  unpaid(minutesAgo(5 * 1440 + 130), '反光背心', 1, 30),
  order('CANCEL', 6, '劳保鞋', 2, 4, { cancelTime: daysAgo(6, '11:02:00') }),
  order('FAIL_REFUND', 7, '螺纹钢 HRB400E 直径 12', 2, 5, {
    ...noRefund,
    applyRefundFeeTime: daysAgo(6, '10:00:00'),
    refundFeeRemark: '商家拒绝:钢筋已按您的料单下料',
  }),
  order('CONSENT_SALESRETURN', 8, '扳手', 0, 1, {
    ...parcel,
    applyRefundGoodsTime: daysAgo(2, '14:30:00'),
    agreeGoodsTime: daysAgo(1, '09:05:00'),
  }),
  order('WAIT_SALESRETURN', 9, '抗菌给水管', 0, 40, { ...parcel, applyRefundGoodsTime: daysAgo(0, '08:20:00') }),
  order('COMPLETED', 12, '大理石瓷砖', 0, 60, { ...parcel, finishStatus: 1 }),
  order('COMPLETED', 14, '普通硅酸盐水泥', 0, 80, { ...parcel, finishStatus: 1, invoice }),
  order('WAIT_MERCHANT', 15, '护目镜 防雾', 0, 10, {
    ...parcel,
    ...sentBack,
    applyRefundGoodsTime: daysAgo(6, '17:00:00'),
    agreeGoodsTime: daysAgo(5, '09:00:00'),
  }),
  order('CANCEL', 17, '安全帽 一体式', 1, 6, {
    cancelTime: daysAgo(12, '09:26:00'),
    globalStatus: 11,
  }),
  order('FAIL_SALESRETURN', 19, '双面覆膜', 0, 50, {
    ...noReturn,
    ...parcel,
    applyRefundGoodsTime: daysAgo(15, '09:40:00'),
    refundGoodsRemark: '商家拒绝:模板已经开孔使用',
  }),
  order('CONSENT_SALESRETURN', 22, '仿古砖', 0, 20, {
    ...parcel,
    applyRefundGoodsTime: daysAgo(9, '14:30:00'),
    agreeGoodsTime: daysAgo(8, '09:05:00'),
  }),
  order('SUCCESS_REFUND', 26, '配电箱', 1, 1, {
    applyRefundFeeTime: daysAgo(25, '08:15:00'),
    refundFeeSuccessTime: daysAgo(25, '16:48:00'),
  }),
  order('SUCCESS_SALESRETURN', 31, '六类网线', 0, 2, {
    ...parcel,
    ...sentBack,
    finishStatus: 1,
    applyRefundGoodsTime: daysAgo(24, '09:00:00'),
    agreeGoodsTime: daysAgo(23, '09:00:00'),
    refundGoodsSuccessTime: daysAgo(19, '15:12:00'),
  }),
  order('FAIL_REFUND', 36, '中空钢化玻璃', 0, 18, {
    ...noRefund,
    applyRefundFeeTime: daysAgo(35, '10:00:00'),
    refundFeeRemark: '商家拒绝:玻璃已按尺寸切割',
    globalStatus: 20,
  }),
  order('FAIL_SALESRETURN', 44, '防水涂料', 0, 6, {
    ...noReturn,
    ...parcel,
    finishStatus: 1,
    applyRefundGoodsTime: daysAgo(38, '09:40:00'),
    refundGoodsRemark: '商家拒绝:桶已开封',
    globalStatus: 17,
  }),
  order('COMPLETED', 52, '加气混凝土砌块 600', 0, 12, {
    ...parcel,
    finishStatus: 1,
    ...reviewed('加气混凝土砌块 600', 0),
  }),
  order('COMPLETED', 68, '激光水平仪', 0, 1, { ...parcel, finishStatus: 2, ...reviewed('激光水平仪', 1) }),
  order('COMPLETED', 80, 'V 型透气', 2, 30, { ...parcel, finishStatus: 2, ...reviewed('V 型透气', 4) }),
]
