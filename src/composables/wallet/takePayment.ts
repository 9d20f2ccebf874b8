import { isOver, secondsToArrive } from '@/composables/actions/sendNew'
import { alert, confirm, toast } from '@/platform/dialogs'
import { current, type Page } from '@/platform/pages'
import { withTimeout } from '@/platform/withTimeout'
import { useSession } from '@/store/session'
import { unsettled } from '@/store/unsettled'
import { hideErrorToast, reportChange } from '@/utils/request'
import { paymentKinds, type Payment } from './paymentKinds'

interface Wanted extends Omit<Payment, 'userId' | 'since' | 'lostAt'> {
  /** Shows the result to the user: that of this payment, or of an earlier one for the same thing. */
  succeed: (payment: Payment) => unknown
}

/** Payments that are running, or ended without a result. */
const open = unsettled<Payment>(
  'payments',
  ({ userId, since }) => `${userId} ${since}`,
  ({ since }) => isOver(since),
)
/** When those of this session began. The others ended when the app was closed. */
const running = new Set<number>()

const goodsOf = ({ goods = [''] }: Wanted | Payment) => goods
const includes = (payment: Payment) => (number: string) => goodsOf(payment).includes(number)
const findEarlier = (wanted: Wanted) =>
  open.own().find((earlier) => earlier.kind === wanted.kind && goodsOf(wanted).some(includes(earlier)))

const isOwn = ({ userId }: Payment) => userId === useSession().userId
/** Returns whether the payment succeeded; undefined if the service can't tell. */
const look = async (payment: Payment) =>
  isOwn(payment) ? withTimeout(paymentKinds[payment.kind].isPaid(payment)).catch(() => undefined) : undefined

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
  open.save(earlier)
  const isPaid = await look(earlier)
  if (!isPaid && secondsToArrive(earlier.lostAt)) {
    await alertOpen(earlier)
    return false
  }

  const repeats = (known: string) =>
    confirm({ text: `${known}。要再${name}一次吗？`, confirmText: `再${name}`, cancelText: '不用了' })
  if (isPaid === undefined && !(await repeats(`还查不到上次的${name}有没有成功，请先${advice}`))) return false
  open.remove(earlier)
  // What is wanted beyond the earlier payment has still to be paid.
  if (isPaid && !goodsOf(wanted).every(includes(earlier))) toastPaid(earlier)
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
  open.save(payment)
  running.add(payment.since)

  let late = () => {}
  const isHeard = new Promise<true>((resolve) => (late = () => resolve(true)))
  const result = async () => (await pay(late).catch(() => undefined)) ?? ((await look(payment)) || undefined)
  const isPaid = await Promise.race([isHeard, result()])
  running.delete(payment.since)

  async function settle() {
    open.remove(payment)
    if (isPaid !== false) await showPaid(payment, succeed, page)
  }
  if (isPaid !== undefined) {
    await settle()
    return isPaid
  }
  const lost = { ...payment, lostAt: Date.now() }
  open.save(lost)
  void isHeard.then(settle)
  if (isOwn(lost)) await alertOpen(lost, isHeard)
  return undefined
}
