import { storage } from '@/platform/storage'
import { useSession } from '@/store/session'

// From the wallet, the service takes money only once for an order. A payment app takes money each time, and buying a course
// or a document and exchanging points make a new order each time. So the phone remembers the latest payment of each kind
// until its result is known, and asks before the next one.

export type PaymentKind = 'order' | 'purchase' | 'exchange' | 'recharge' | 'bond'

export interface Payment {
  /** The service's number for it. */
  orderNo?: string
  /** The amount in fen. */
  total?: number
  /** What was in the wallet before a recharge, in fen. */
  balance?: number
}
interface OpenPayment extends Payment {
  userId?: string
  since: number
}
const hour = 3_600_000
const keyOf = (kind: PaymentKind) => `payment ${kind}`

/** The payment without a result, if there is one. */
export function openPayment(kind: PaymentKind) {
  const payment = storage.get<OpenPayment>(keyOf(kind))
  if (!payment || payment.userId !== useSession().userId) return undefined
  return Math.abs(Date.now() - payment.since) < hour ? payment : undefined
}
export function rememberPayment(kind: PaymentKind, payment: Payment): OpenPayment {
  const opened = { ...payment, userId: useSession().userId, since: Date.now() }
  storage.set(keyOf(kind), opened)
  return opened
}
export const forgetPayment = (kind: PaymentKind, { since }: OpenPayment) =>
  openPayment(kind)?.since === since && storage.remove(keyOf(kind))

/** Whether what is in the wallet now includes a recharge. */
export const isIncluded = ({ balance = NaN, total = NaN }: Payment, now: number) => now >= balance + total

/** Call it with what is in the wallet. A recharge is over once that includes it: later, the money may be spent. */
export function settleRecharge(now: number) {
  const payment = openPayment('recharge')
  if (payment && isIncluded(payment, now)) forgetPayment('recharge', payment)
}
