import { secondsToArrive } from '@/composables/actions/sendNew'
import { alert, confirm, dismissDialog, toast } from '@/platform/dialogs'
import { current } from '@/platform/pages'
import type { Late } from '@/platform/payment'
import { withTimeout } from '@/platform/withTimeout'
import { useSession } from '@/store/session'
import { unsettled } from '@/store/unsettled'
import { hideErrorToast } from '@/utils/request'
import { paymentKinds, type Payment } from './paymentKinds'

interface Wanted extends Omit<Payment, 'userId' | 'since' | 'lostAt'> {
  /** Shows the result to the user: that of an earlier payment for the same thing, or of this one. */
  succeed: (payment: Payment) => unknown
}

/** Payments that are running, or ended without a result. */
const open = unsettled<Payment>('payments', ({ userId, since }) => `${userId} ${since}`)
/** When those of this session began. The others ended when the app was closed. */
const running = new Set<number>()

const numbersOf = ({ orderNo, goods = [] }: Pick<Payment, 'orderNo' | 'goods'>) => [orderNo, ...goods]
const findEarlier = (wanted: Wanted) =>
  open.own().find(({ kind, ...earlier }) => {
    const numbers = numbersOf(earlier)
    return kind === wanted.kind && numbersOf(wanted).some((number) => numbers.includes(number))
  })

/** Returns whether the payment succeeded; undefined if the service can't tell. */
const look = (payment: Payment) => withTimeout(paymentKinds[payment.kind].isPaid(payment)).catch(() => undefined)
const toastPaid = ({ kind }: Payment) => toast(`刚才的${paymentKinds[kind].name}已经成功`)

/** Tells the user where to look, and when a payment that did not arrive can be repeated. */
function alertOpen({ kind, lostAt }: Payment) {
  const { name, advice } = paymentKinds[kind]
  const text = `请先${advice}，不要重复${name}。如果没有成功，${secondsToArrive(lostAt)}秒后可以再试`
  return alert({ title: `${name}结果还没有确认`, text })
}

/**
 * Prevents paying twice. If an earlier payment for the same thing is still open, looks at how it stands, tells the user,
 * and returns false unless it has failed.
 */
export async function mayPay(wanted: Wanted): Promise<boolean> {
  const earlier = findEarlier(wanted)
  if (!earlier) return true
  const { name, advice } = paymentKinds[earlier.kind]
  if (running.has(earlier.since)) {
    toast(`刚才的${name}还没有结果，请稍等`)
    return false
  }
  earlier.lostAt ??= Math.max(earlier.since, performance.timeOrigin)
  const isPaid = await look(earlier)
  if (!isPaid && secondsToArrive(earlier.lostAt)) {
    await alertOpen(earlier)
    return false
  }
  const text = `还查不到刚才的${name}有没有成功，请先${advice}。要再${name}一次吗？`
  if (isPaid === undefined && !(await confirm({ text, confirmText: `再${name}`, cancelText: '先不了' }))) return false
  open.remove(earlier)
  if (isPaid) {
    await wanted.succeed(earlier)
    toastPaid(earlier)
  }
  return !isPaid
}

/**
 * Takes money or points, but not twice for the same thing. `pay` returns whether it succeeded, and undefined if that is
 * unknown; a payment app may report the result to `late` after that. Returns undefined, and tells the user, if the result
 * remains unknown.
 */
export async function takePayment(
  { succeed, ...wanted }: Wanted,
  pay: (late: Late) => Promise<boolean | undefined>,
): Promise<boolean | undefined> {
  // No `await` unless necessary: a simultaneous call must find this payment.
  if (findEarlier({ succeed, ...wanted }) && !(await mayPay({ succeed, ...wanted }))) return undefined
  const page = current()
  const payment: Payment = { ...wanted, userId: useSession().userId, since: Date.now() }
  open.save(payment)
  running.add(payment.since)
  async function settle(isPaid: boolean) {
    open.remove(payment)
    if (!isPaid) return
    hideErrorToast()
    if (current() === page) await succeed(payment)
    else toastPaid(payment)
  }

  let isAlerting = false
  const isPaid =
    (await pay((isPaid) => {
      if (isPaid === undefined) return
      if (isAlerting) dismissDialog()
      void settle(isPaid)
    }).catch(() => undefined)) ??
    ((await look(payment)) || undefined)
  running.delete(payment.since)
  if (isPaid !== undefined) {
    await settle(isPaid)
    return isPaid
  }
  hideErrorToast()
  const lost = { ...payment, lostAt: Date.now() }
  open.save(lost)
  isAlerting = true
  await alertOpen(lost)
  isAlerting = false
  return undefined
}
