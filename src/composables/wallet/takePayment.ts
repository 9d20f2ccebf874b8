import { Mall } from '@/api/mall'
import { alert, confirm, loading } from '@/platform/dialogs'
import { current } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { withTimeout } from '@/platform/withTimeout'
import { useSession } from '@/store/session'
import { $http, isOK, outcomeOf, quietly, recordOf, reportChange } from '@/utils/request'

// From the wallet, the service takes money only once for an order: nothing has to be remembered. A payment app takes it
// each time, and an exchange makes a new order each time. So the phone remembers the latest payment of each kind until its
// result is known, and asks before the next one.

type Kind = 'order' | 'exchange' | 'recharge' | 'bond'
interface Payment {
  /** The service's number for it. */
  orderNo?: string
  userId?: string
  since: number
}
const hour = 3_600_000
const keyOf = (kind: Kind) => `payment ${kind}`

/** The payment without a result, if there is one. */
function openPayment(kind: Kind) {
  const payment = storage.get<Payment>(keyOf(kind))
  if (!payment || payment.userId !== useSession().userId) return undefined
  return Math.abs(Date.now() - payment.since) < hour ? payment : undefined
}
const forget = (kind: Kind, { since }: Payment) => openPayment(kind)?.since === since && storage.remove(keyOf(kind))

/** Whether an order in the mall can't be paid any more. */
export async function isOver(orderNo?: string): Promise<boolean> {
  const { answer, isDone } = await outcomeOf(withTimeout($http.get(Mall.orderfresh, { orderNo }, quietly)))
  // Such a refusal, or no answer, says nothing about the order.
  if (isDone === undefined || [401, 403, 429].includes(Number(answer?.code))) return false
  return !recordOf(answer?.data)
}

async function isExchanged(orderNo?: string) {
  const entry = await withTimeout($http.get(Mall.scoreInfo, { orderNo }, quietly)).catch(() => undefined)
  return isOK(entry) && !!recordOf(entry.data)?.logNo
}

/**
 * Call it before money or points go out, also when an order is paid from the wallet. Returns false if the user doesn't want
 * to pay after all.
 */
export async function mayPay(kind: Kind): Promise<boolean> {
  const earlier = openPayment(kind)
  if (!earlier) return true
  const page = current()
  const isSettled = kind === 'order' && (await isOver(earlier.orderNo))
  const isDone = kind === 'exchange' && (await isExchanged(earlier.orderNo))
  if (current() !== page) return false
  const text = isDone ? '刚才的兑换已经成功。要再兑换一次吗？' : '刚才的付款还没有结果，可能已经扣款。要继续吗？'
  const goesOn = isSettled || (await confirm({ text, confirmText: '继续', cancelText: '不用了' }))
  if (goesOn || isDone) forget(kind, earlier)
  return goesOn
}

/** Call it when there is no clear answer, and then show the list that tells how things stand. */
export const alertUnknown = () => alert({ title: '付款还没有结果', text: '可能已经扣款，请核对以后再付' })

/**
 * Waits until the service knows of a payment, too, but no longer than ten seconds. It hears of it a moment after the payment
 * app's answer.
 */
export function confirmPayment(isKnown: () => Promise<boolean>): Promise<boolean> {
  const end = loading('正在确认付款')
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
    .finally(end)
}

/**
 * Pays with a payment app or with points. `pay` returns whether that succeeded, or undefined if nobody knows; it calls
 * `late` if it hears of a success after that. Tells the user about an unknown result, and about a late success.
 */
export async function takePayment(
  kind: Kind,
  orderNo: string | undefined,
  pay: (late: () => void) => Promise<boolean | undefined>,
): Promise<boolean | undefined> {
  const payment: Payment = { orderNo, userId: useSession().userId, since: Date.now() }
  storage.set(keyOf(kind), payment)

  const page = current()
  async function succeed() {
    // The lists offer to pay an order until the service knows.
    if (kind !== 'order' || (await confirmPayment(() => isOver(orderNo)))) forget(kind, payment)
    if (page) reportChange(page)
  }
  async function succeedLate() {
    if (payment.userId !== useSession().userId) return
    await succeed()
    await alert({ text: '刚才的付款已经成功' })
  }
  const isPaid = await pay(() => void succeedLate()).catch(() => undefined)
  if (isPaid) await succeed()
  else if (isPaid === false) forget(kind, payment)
  else await alertUnknown()
  return isPaid
}
