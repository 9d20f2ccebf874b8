import { courseGoods, type CourseGoods } from '@/api/exam'
import { $api } from '@/api/global'
import { Mall } from '@/api/mall'
import { leStatus } from '@/api/mallOrders'
import type { Path } from '@/api/path'
import { TechnologyCenter } from '@/api/technologyCenter'
import { newestRows } from '@/composables/actions/sendNew'
import { $http, quietly, requireData } from '@/utils/request'

/** A payment as the phone remembers it, until it is known whether it succeeded. */
export interface Payment {
  kind: PaymentKind
  userId?: string
  /** The service's numbers for the orders or goods. Payments without any are all for the same thing. */
  paidFor?: string[]
  /** The service's number for the order, if its records are found by that. */
  orderNo?: string
  /** For a recharge: the balance that it leads to, in fen. */
  balance?: number
  /** What the result page shows. */
  result?: object
  since: number
  /** When it ended without a result, or the service's records didn't show it yet. */
  lostAt?: number
  /** It succeeded, but the service's records may not show it yet. */
  isReported?: boolean
}

interface Kind {
  name: '付款' | '兑换' | '充值'
  /** Where the user can check the result, after "请先". */
  advice: string
  /** People do it again and again. Anything else is paid once. */
  isRepeatable?: boolean
  /** Looks for the payment in the records of the service. Rejects if they can't tell. */
  isPaid: (payment: Payment) => Promise<boolean>
}
interface WalletKind extends Kind {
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
    async isPaid({ paidFor: [contentId] = [] }) {
      return !!requireData(await $http.get(TechnologyCenter.technologyInfo, { contentId }, quietly)).payed
    },
  },
} satisfies Record<string, WalletKind>

/** The state of orders in the mall that are paid together. Rejects if the service doesn't tell. */
export async function stateOfOrders(orders: string[]): Promise<'unpaid' | 'paid' | 'cancelled'> {
  const states = await Promise.all(
    orders.map(async (orderNo) => leStatus(requireData(await $http.get(Mall.orderInfo, { orderNo }, quietly)))),
  )
  if (!states.length || states.includes(undefined)) throw new Error('unknown orders')
  if (states.includes('WAIT_PAY')) return 'unpaid'
  return states.every((state) => state === 'CANCEL') ? 'cancelled' : 'paid'
}

export type PaymentKind = keyof typeof walletKinds | 'order' | 'exchange' | 'recharge' | 'bond'
export const paymentKinds: Record<PaymentKind, Kind> = {
  ...walletKinds,
  order: {
    name: '付款',
    advice: '到“我的订单”看看',
    isPaid: async ({ paidFor = [] }) => (await stateOfOrders(paidFor)) === 'paid',
  },
  exchange: {
    name: '兑换',
    advice: '到“兑换记录”看看',
    isRepeatable: true,
    async isPaid({ orderNo }) {
      const entry = requireData(await $http.get(Mall.scoreInfo, { orderNo }, quietly))
      return !!entry?.logNo
    },
  },
  recharge: {
    name: '充值',
    advice: '到“我的钱包”看看余额',
    isRepeatable: true,
    async isPaid({ balance }) {
      if (!balance) throw new Error('unknown balance')
      return requireData(await $http.get($api.moneyDetail, undefined, quietly)).total >= balance
    },
  },
  bond: {
    name: '付款',
    advice: '在付款应用的账单里看看',
    isPaid: () => Promise.reject(new Error('no records')),
  },
}
