import { Mall } from '@/api/mall'
import { alert, confirm, loading } from '@/platform/dialogs'
import { current } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { withTimeout } from '@/platform/withTimeout'
import { useSession } from '@/store/session'
import { $http, isOK, outcomeOf, quietly, recordOf, reportChange } from '@/utils/request'

// From the wallet, the service takes money only once for an order: nothing has to be remembered. A payment app takes it
// each time, and an exchange makes a new order each time. So the phone remembers the latest of those payments until its
// result is known, and asks before money goes out again.

interface Payment {
  kind: 'order' | 'exchange' | 'recharge' | 'bond'
  /** The service's number for it. */
  orderNo?: string
  userId?: string
  since: number
}
const key = 'payment'
const hour = 3_600_000

/** The payment without a result, if there is one. */
function openPayment() {
  const payment = storage.get<Payment>(key)
  if (!payment || payment.userId !== useSession().userId) return undefined
  return Math.abs(Date.now() - payment.since) < hour ? payment : undefined
}
const forget = ({ since }: Payment) => openPayment()?.since === since && storage.remove(key)

/** Whether an order in the mall can still be paid. Undefined if the service can't tell. */
export async function isPayable(orderNo?: string): Promise<boolean | undefined> {
  const { answer, isDone } = await outcomeOf(withTimeout($http.get(Mall.orderfresh, { orderNo }, quietly)))
  // An expired session or too many requests say nothing about the order.
  if (isDone === undefined || [401, 429].includes(Number(answer?.code))) return undefined
  return isDone && !!recordOf(answer?.data)
}

async function isExchanged(orderNo?: string) {
  const entry = await withTimeout($http.get(Mall.scoreInfo, { orderNo }, quietly)).catch(() => undefined)
  return isOK(entry) && !!recordOf(entry.data)?.logNo
}

/** Call it before money or points go out. Returns false if the user doesn't want to pay after all. */
export async function mayPay(): Promise<boolean> {
  const payment = openPayment()
  if (!payment) return true
  const page = current()
  const isOver = payment.kind === 'order' && (await isPayable(payment.orderNo)) === false
  const isDone = payment.kind === 'exchange' && (await isExchanged(payment.orderNo))
  if (current() !== page) return false
  const text = isDone ? '刚才的兑换已经成功。要再兑换一次吗？' : '刚才的付款还没有结果，可能已经扣款。要继续吗？'
  const goesOn = isOver || (await confirm({ text, confirmText: '继续', cancelText: '不用了' }))
  if (goesOn || isDone) forget(payment)
  return goesOn
}

/** Call it when there is no clear answer, and then show the list that tells how things stand. */
export const alertUnknown = () => alert({ title: '付款还没有结果', text: '可能已经扣款，请核对以后再付' })

interface Wanted extends Pick<Payment, 'kind' | 'orderNo'> {
  /** Whether the service knows of the payment, too. It hears of it a moment after the payment app's answer. */
  isKnown?: () => Promise<boolean>
}

/** Waits until the service knows of the payment, but no longer than ten seconds. */
function arrives(isKnown: () => Promise<boolean>) {
  const until = Date.now() + 10_000
  async function look() {
    while (Date.now() < until) {
      if (await isKnown().catch(() => false)) return true
      await new Promise((resolve) => setTimeout(resolve, 500))
    }
    return false
  }
  return withTimeout(look())
    .catch(() => false)
    .finally(loading('正在确认付款'))
}

/**
 * Pays with a payment app or with points. `pay` returns whether that succeeded, or undefined if nobody knows; it calls
 * `late` if it hears of a success after that. Tells the user about an unknown result, and about a late success.
 */
export async function takePayment(
  { isKnown, ...wanted }: Wanted,
  pay: (late: () => void) => Promise<boolean | undefined>,
): Promise<boolean | undefined> {
  const payment: Payment = { ...wanted, userId: useSession().userId, since: Date.now() }
  storage.set(key, payment)

  const page = current()
  async function succeed() {
    if (!isKnown || (await arrives(isKnown))) forget(payment)
    if (page) reportChange(page)
  }
  async function succeedLate() {
    if (payment.userId !== useSession().userId) return
    await succeed()
    await alert({ text: '刚才的付款已经成功' })
  }
  const isPaid = await pay(() => void succeedLate()).catch(() => undefined)
  if (isPaid) await succeed()
  else if (isPaid === false) forget(payment)
  else await alertUnknown()
  return isPaid
}
