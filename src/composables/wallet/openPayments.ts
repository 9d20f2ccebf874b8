import { useSession } from '@/store/session'
import { unsettled } from '@/store/unsettled'

// From the wallet, the service takes money only once for an order. A payment app takes money each time, and buying a course
// or a document and exchanging points make a new order each time. So the phone remembers payments until their result is
// known, and asks before the next one of the same kind, unless an order in the mall is paid from the wallet both times.

export type PaymentKind = 'order' | 'purchase' | 'exchange' | 'recharge' | 'bond'

export interface Payment {
  /** The service's number for it. */
  orderNo?: string
  /** The amount in fen. */
  total?: number
  /** What was in the wallet before a recharge, in fen. */
  balance?: number
  /** For an order in the mall. Paying it from the wallet again is safe, but a payment app would take money again. */
  isFromWallet?: boolean
}
interface OpenPayment extends Payment {
  kind: PaymentKind
  userId?: string
  since: number
}
const hour = 3_600_000
const payments = unsettled<OpenPayment>(
  'payments',
  ({ since }) => since,
  ({ since }) => Math.abs(Date.now() - since) > hour,
)

/** The latest payment without a result, if there is one. */
export const openPayment = (kind: PaymentKind) => payments.own().findLast((payment) => payment.kind === kind)
export function rememberPayment(kind: PaymentKind, payment: Payment): OpenPayment {
  const opened = { ...payment, kind, userId: useSession().userId, since: Date.now() }
  payments.save(opened)
  return opened
}
export const forgetPayment = payments.remove

/** Whether what is in the wallet now includes a recharge. */
export const isIncluded = ({ balance = NaN, total = NaN }: Payment, now: number) => now >= balance + total

/** Call it with what is in the wallet. A recharge is over once that includes it: later, the money may be spent. */
export function settleRecharge(now: number) {
  const payment = openPayment('recharge')
  if (payment && isIncluded(payment, now)) forgetPayment(payment)
}
