import { Mall } from '@/api/mall'
import { alert, confirm, loading, shownToast, toast } from '@/platform/dialogs'
import { current, keep, usePage } from '@/platform/pages'
import { withTimeout } from '@/platform/withTimeout'
import { useSession } from '@/store/session'
import { yuan } from '@/utils/filters'
import { $http, isOK, outcomeOf, quietly, recordOf, reportChange, rowsOf } from '@/utils/request'
import { formatDate } from '@/utils/tool'
import { forgetPayment, isIncluded, openPayment, rememberPayment, type Payment, type PaymentKind } from './openPayments'
import { readBalance } from './useWallet'

/** Whether an order in the mall can't be paid any more. */
export async function isOver(orderNo?: string): Promise<boolean> {
  const { answer, isDone } = await outcomeOf(withTimeout($http.get(Mall.orderfresh, { orderNo }, quietly)))
  // Such a refusal, or no answer, says nothing about the order.
  if (isDone === undefined || [401, 403, 429].includes(Number(answer?.code))) return false
  const due = recordOf(answer?.data)
  if (!due) return true
  // The service may go on naming the sum of a paid order.
  const details = await outcomeOf(withTimeout($http.get(Mall.orderInfo, { orderNo: due.orderNo }, quietly)))
  const order = recordOf(details.answer?.data)
  if (order) return [order.payStatus, order.orderStatus].some(Number)
  // The common number of a checkout has no details.
  const unpaid = await outcomeOf(withTimeout($http.get(Mall.orderList, { current: 1, size: 1, status: 1 }, quietly)))
  return !!unpaid.isDone && !rowsOf(unpaid.answer!.data).length
}

async function isExchanged({ orderNo }: Payment) {
  const entry = await $http.get(Mall.scoreInfo, { orderNo }, quietly)
  return isOK(entry) && !!recordOf(entry.data)?.logNo
}

/** `isKnown` asks whether the payment has reached the service. */
const kinds: Record<PaymentKind, { name: string; isKnown: (payment: Payment) => Promise<boolean> }> = {
  order: { name: '付款', isKnown: ({ orderNo }) => isOver(orderNo) },
  purchase: { name: '付款', isKnown: async () => false },
  exchange: { name: '兑换', isKnown: isExchanged },
  recharge: { name: '充值', isKnown: async (payment) => isIncluded(payment, await readBalance()) },
  bond: { name: '保证金付款', isKnown: async () => false },
}

/** Call it before money or points go out. Returns false if the user doesn't want to pay after all. */
export async function mayPay(kind: PaymentKind): Promise<boolean> {
  const earlier = openPayment(kind)
  if (!earlier) return true
  const page = current()
  const { name, isKnown } = kinds[kind]
  const isDone = await withTimeout(isKnown(earlier)).catch(() => false)
  if ((await page?.stays()) === false) return false
  if (isDone && kind === 'order') {
    // It was another order. An older payment may still have no result.
    forgetPayment(earlier)
    return mayPay(kind)
  }
  const payment = `${formatDate(earlier.since, 'hh:mm')} 的${name}${earlier.total ? ` ￥${yuan(earlier.total)} ` : ''}`
  const text = isDone ? `刚才的${name}已经成功。要再${name}一次吗？` : `${payment}还没有结果，可能已经扣款。要继续吗？`
  const goesOn = await confirm({ text, confirmText: '继续', cancelText: '不用了' })
  if (goesOn || isDone) forgetPayment(earlier)
  return goesOn
}

/** Call it when there is no clear answer, and then show the list that tells how things stand. */
export const alertUnknown = () => alert({ title: '付款还没有结果', text: '可能已经扣款，请核对以后再付' })

/** Waits until a payment has reached the service, but no longer than ten seconds. */
async function isKnownSoon(kind: PaymentKind, payment: Payment): Promise<boolean> {
  const until = Date.now() + 10_000
  async function look() {
    while (Date.now() < until) {
      if (await kinds[kind].isKnown(payment).catch(() => false)) return true
      await new Promise((resolve) => setTimeout(resolve, 500))
    }
    return false
  }
  return withTimeout(look()).catch(() => false)
}
const confirming = '正在确认付款'

/**
 * Call it when the page is created: the phone may have dropped it while a payment app was open. Returns whether that payment
 * has reached the service. The user may have cancelled it, and can go on meanwhile, also with the next payment.
 */
export async function resumePayment(kind: PaymentKind, isPaying: () => boolean, orderNo?: string): Promise<boolean> {
  const wasPaying = keep(isPaying)
  const page = usePage()
  const payment = openPayment(kind)
  if (!wasPaying || !payment || payment.orderNo !== orderNo) return false
  toast(confirming, { ms: 10_000 })
  const isKnown = await isKnownSoon(kind, payment)
  if (shownToast.value?.text === confirming) shownToast.value = undefined
  if (!isKnown) return false
  forgetPayment(payment)
  // The user may have gone back to the balance or to the list of orders.
  reportChange(page)
  return !isPaying()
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
    // The service hears of it a moment later. Until then, lists offer to pay the order, and the wallet shows the old balance.
    const isLate = kind === 'order' || sent.balance !== undefined
    const isKnown = isLate && (await isKnownSoon(kind, sent).finally(loading(confirming)))
    // Otherwise the user is asked before the next one.
    if (isKnown || !isLate) forgetPayment(payment)
    if (page) reportChange(page)
  }
  async function succeedLate() {
    if (payment.userId !== useSession().userId) return
    await succeed()
    await alert({ text: '刚才的付款已经成功' })
  }
  const isPaid = await pay(() => void succeedLate()).catch(() => undefined)
  if (isPaid) await succeed()
  else if (isPaid === false) forgetPayment(payment)
  else await alertUnknown()
  return isPaid
}
