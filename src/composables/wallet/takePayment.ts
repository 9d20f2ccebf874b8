import { Mall } from '@/api/mall'
import { alert, confirm, loading } from '@/platform/dialogs'
import { current } from '@/platform/pages'
import { withTimeout } from '@/platform/withTimeout'
import { useSession } from '@/store/session'
import { yuan } from '@/utils/filters'
import { $http, isOK, outcomeOf, quietly, recordOf, reportChange } from '@/utils/request'
import { formatDate } from '@/utils/tool'
import { forgetPayment, openPayment, rememberPayment, type Payment, type PaymentKind } from './openPayments'
import { readBalance } from './useWallet'

const names: Record<PaymentKind, string> = { order: '付款', exchange: '兑换', recharge: '充值', bond: '保证金付款' }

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
export async function mayPay(kind: PaymentKind): Promise<boolean> {
  const page = current()
  if (openPayment(kind) && kind === 'recharge') await withTimeout(readBalance()).catch(() => {})
  const earlier = openPayment(kind)
  if (!earlier) return current() === page
  const isSettled = kind === 'order' && (await isOver(earlier.orderNo))
  const isDone = kind === 'exchange' && (await isExchanged(earlier.orderNo))
  if (current() !== page) return false
  const { since, total } = earlier
  const payment = [formatDate(since, 'hh:mm'), `的${names[kind]}`, total && `￥${yuan(total)}`]
    .filter(Boolean)
    .join(' ')
  const text = isDone ? '刚才的兑换已经成功。要再兑换一次吗？' : `${payment} 还没有结果，可能已经扣款。要继续吗？`
  const goesOn = isSettled || (await confirm({ text, confirmText: '继续', cancelText: '不用了' }))
  if (goesOn || isDone) forgetPayment(kind, earlier)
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
  kind: PaymentKind,
  sent: Payment,
  pay: (late: () => void) => Promise<boolean | undefined>,
): Promise<boolean | undefined> {
  const payment = rememberPayment(kind, sent)
  const page = current()
  async function succeed() {
    // The lists offer to pay an order until the service knows.
    if (kind !== 'order' || (await confirmPayment(() => isOver(sent.orderNo)))) forgetPayment(kind, payment)
    if (page) reportChange(page)
  }
  async function succeedLate() {
    if (payment.userId !== useSession().userId) return
    await succeed()
    await alert({ text: '刚才的付款已经成功' })
  }
  const isPaid = await pay(() => void succeedLate()).catch(() => undefined)
  if (isPaid) await succeed()
  else if (isPaid === false) forgetPayment(kind, payment)
  else await alertUnknown()
  return isPaid
}
