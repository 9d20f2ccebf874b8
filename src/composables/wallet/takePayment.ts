import { isDayOld, secondsToArrive } from '@/composables/actions/sendNew'
import { alert, confirm, toast } from '@/platform/dialogs'
import { current, type Page } from '@/platform/pages'
import { withTimeout } from '@/platform/withTimeout'
import { useSession } from '@/store/session'
import { unsettled } from '@/store/unsettled'
import { hideErrorToast, reportChange } from '@/utils/request'
import { paymentKinds, type Payment } from './paymentKinds'

interface Wanted extends Omit<Payment, 'userId' | 'since' | 'lostAt' | 'isReported'> {
  /** Shows the result to the user: that of this payment, or of an earlier one for the same thing. */
  succeed: (payment: Payment) => unknown
}

/** Payments that are running, or ended without a result. */
const payments = unsettled<Payment>(
  'payments',
  ({ userId, since }) => `${userId} ${since}`,
  ({ since }) => isDayOld(since),
)
/** When those of this session began. The others ended when the app was closed. */
const running = new Set<number>()

const numbersOf = ({ paidFor = [''] }: Wanted | Payment) => paidFor
const includes = (payment: Payment) => (number: string) => numbersOf(payment).includes(number)
const findEarlier = (wanted: Wanted) =>
  payments.own().find((earlier) => earlier.kind === wanted.kind && numbersOf(wanted).some(includes(earlier)))

const isOwn = ({ userId }: Payment) => userId === useSession().userId
/** Returns whether the payment succeeded; undefined if the service can't tell. */
async function look(payment: Payment) {
  if (!isOwn(payment)) return undefined
  const isPaid = await withTimeout(paymentKinds[payment.kind].isPaid(payment)).catch(() => undefined)
  // A record that is missing yet doesn't undo a success.
  return payment.isReported ? isPaid || undefined : isPaid
}

/** Tells the user where to look, and when a payment that did not arrive can be repeated. */
function alertOpen({ kind, lostAt }: Payment, until?: Promise<unknown>) {
  const { name, advice } = paymentKinds[kind]
  const text = `请先${advice}，不要重复${name}。如果没有成功，${secondsToArrive(lostAt)}秒后可以再试`
  return alert({ title: `${name}结果还没有确认`, text, until })
}

const toastPaid = ({ kind }: Payment) => toast(`刚才的${paymentKinds[kind].name}已经成功`)
async function showPaid(payment: Payment, succeed: Wanted['succeed'], page?: Page) {
  if (!isOwn(payment)) return
  hideErrorToast()
  if (page) reportChange(page)
  if (current() === page) await succeed(payment)
  else toastPaid(payment)
}

/**
 * Prevents paying twice: returns false while an earlier payment for the same things may still arrive. If it has, shows its
 * result, or asks whether the user wants to do it again.
 */
export async function mayPay(wanted: Wanted): Promise<boolean> {
  const earlier = findEarlier(wanted)
  if (!earlier) return true
  const { name, advice, isRepeatable } = paymentKinds[earlier.kind]
  if (running.has(earlier.since)) {
    toast(`刚才的${name}还没有结果，请稍等`)
    return false
  }
  const page = current()
  earlier.lostAt ??= Math.max(earlier.since, performance.timeOrigin)
  payments.save(earlier)
  const isPaid = await look(earlier)
  if (!isPaid && secondsToArrive(earlier.lostAt)) {
    await alertOpen(earlier)
    return false
  }

  const repeats = (known: string) =>
    confirm({ text: `${known}。要再${name}一次吗？`, confirmText: `再${name}`, cancelText: '不用了' })
  if (isPaid === undefined && !(await repeats(`还查不到上次的${name}有没有成功，请先${advice}`))) return false
  payments.remove(earlier)
  // What is wanted beyond the earlier payment has still to be paid.
  if (isPaid && !numbersOf(wanted).every(includes(earlier))) toastPaid(earlier)
  else if (isPaid && !(isRepeatable && (await repeats(`上次的${name}已经成功`)))) {
    await showPaid(earlier, wanted.succeed, page)
    return false
  }
  return mayPay(wanted)
}

/**
 * Takes money or points, but not twice for the same thing. `pay` returns whether it succeeded, and undefined if that is
 * unknown; it calls `late` if it hears of a success after that. Returns undefined, and tells the user, if the result
 * remains unknown.
 */
export async function takePayment(
  wanted: Wanted,
  pay: (late: () => void) => Promise<boolean | undefined>,
): Promise<boolean | undefined> {
  // No `await` unless necessary: a simultaneous call must find this payment.
  if (findEarlier(wanted) && !(await mayPay(wanted))) return undefined
  const page = current()
  const { succeed, ...fields } = wanted
  const payment: Payment = { ...fields, userId: useSession().userId, since: Date.now() }
  payments.save(payment)
  running.add(payment.since)

  let late = () => {}
  const lateSuccess = new Promise<true>((resolve) => (late = () => resolve(true)))
  const result = async () => (await pay(late).catch(() => undefined)) ?? ((await look(payment)) || undefined)
  const isPaid = await Promise.race([lateSuccess, result()])
  running.delete(payment.since)
  if (isPaid === false) {
    payments.remove(payment)
    return false
  }

  const ended = { ...payment, lostAt: Date.now() }
  async function finish() {
    // Kept until the service knows of it, because its lists still offer to pay.
    payments.save({ ...ended, isReported: true })
    void paymentKinds[payment.kind].isPaid(payment).then(
      (isKnown) => isKnown && payments.remove(payment),
      () => payments.remove(payment),
    )
    await showPaid(payment, succeed, page)
  }
  if (isPaid) {
    await finish()
    return true
  }
  payments.save(ended)
  void lateSuccess.then(finish)
  if (isOwn(ended)) await alertOpen(ended, lateSuccess)
  return undefined
}
