import { courseGoods, type CourseGoods } from '@/api/exam'
import { $api } from '@/api/global'
import { Mall } from '@/api/mall'
import type { Path } from '@/api/path'
import { TechnologyCenter } from '@/api/technologyCenter'
import { newestRows } from '@/composables/actions/sendNew'
import { $http, quietly, recordOf, requireData } from '@/utils/request'

/** A payment as the phone remembers it, until it is known whether it succeeded. */
export interface Payment {
  kind: PaymentKind
  userId?: string
  /** The service's number for it. */
  orderNo?: string
  /** The service's numbers for what is paid: goods, or all orders of one checkout. */
  goods?: string[]
  /** For a recharge: the balance that it leads to, in fen. */
  balance?: number
  since: number
  /** When it ended without a result. */
  lostAt?: number
}

interface Kind {
  name: '付款' | '兑换' | '充值'
  /** Where the user can check the result, after "请先". */
  advice: string
  /** Looks for the payment in the records of the service. Rejects if they can't tell. */
  isPaid: (payment: Omit<Payment, 'kind' | 'since'>) => Promise<boolean>
}
export interface WalletKind extends Kind {
  /** Turns an order into a payment from the wallet. */
  payPath: Path<string>
}

const course = (kind: CourseGoods): WalletKind => ({
  name: '付款',
  advice: '看看是否已经买到',
  payPath: courseGoods[kind].pay,
  async isPaid({ orderNo }) {
    const paid = await newestRows(courseGoods[kind].orders, { orderStatus: 2 })
    return paid.some((order) => order.orderNo === orderNo)
  },
})

/** What people pay for with the wallet's sheet. */
export const walletKinds = {
  course: course('course'),
  live: course('live'),
  material: course('material'),
  document: {
    name: '付款',
    advice: '看看是否已经买到',
    payPath: TechnologyCenter.libraryPay,
    async isPaid({ goods: [contentId] = [] }) {
      return !!requireData(await $http.get(TechnologyCenter.technologyInfo, { contentId }, quietly)).payed
    },
  },
} satisfies Record<string, WalletKind>

/** The orders in the mall that are paid: those of a checkout, which only the cashier knows by their common number, or one. */
export const ordersOf = ({ orderNo, goods = [] }: Pick<Payment, 'orderNo' | 'goods'>) =>
  Promise.all(
    (goods.length ? goods : [orderNo]).map(async (orderNo) =>
      requireData(await $http.get(Mall.orderInfo, { orderNo }, quietly)),
    ),
  )

export const paymentKinds = {
  ...walletKinds,
  order: {
    name: '付款',
    advice: '到“我的订单”看看',
    isPaid: async (payment) => (await ordersOf(payment)).some(({ payStatus }) => Number(payStatus) > 0),
  },
  exchange: {
    name: '兑换',
    advice: '到“兑换记录”看看',
    async isPaid({ orderNo }) {
      return !!recordOf(requireData(await $http.get(Mall.scoreInfo, { orderNo }, quietly)))
    },
  },
  recharge: {
    name: '充值',
    advice: '到“我的钱包”看看余额',
    async isPaid({ balance = Infinity }) {
      return requireData(await $http.get($api.moneyDetail, undefined, quietly)).total >= balance
    },
  },
  bond: {
    name: '付款',
    advice: '在付款应用的账单里看看',
    isPaid: () => Promise.reject(new Error('no records')),
  },
} satisfies Record<string, Kind>
export type PaymentKind = keyof typeof paymentKinds
