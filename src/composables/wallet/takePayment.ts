import { mayStillArrive } from '@/composables/actions/sendNew'
import { alert, toast } from '@/platform/dialogs'
import { current } from '@/platform/pages'
import { withTimeout } from '@/platform/withTimeout'
import { useSession } from '@/store/session'
import { hideErrorToast } from '@/utils/request'

export interface Payment {
  /** Used in messages. */
  name: '付款' | '兑换' | '充值'
  /** Returns whether the payment succeeded; undefined or an error: unknown. */
  pay: () => Promise<boolean | undefined>
  /** Asks the service whether the payment succeeded, if it can tell. */
  isPaid?: () => Promise<boolean | undefined>
  /** Shows the result to the user. */
  succeed: () => unknown
  /** Where the user can check the result, after "请先". */
  advice: string
}

/** Running payments, and those that failed without a response (`lostAt`). Kept when the user leaves the page. */
const pending = new Map<string, Payment & { lostAt?: number }>()
const keyOf = (what: string) => `${useSession().userId} ${what}`

const checkPaid = async ({ isPaid = async () => false }: Payment) => withTimeout(isPaid()).catch(() => undefined)
const alertPending = ({ name, advice }: Payment) =>
  alert({ title: `${name}结果还没有确认`, text: `请先${advice}，不要重复${name}` })
const toastPaid = ({ name }: Payment) => toast(`刚才的${name}已经成功`)

/**
 * Prevents paying twice: returns false while an earlier payment for the same thing is pending, or if it turns out to have
 * succeeded, and tells the user.
 */
export async function mayPay(what: string): Promise<boolean> {
  const key = keyOf(what)
  const earlier = pending.get(key)
  if (!earlier) return true
  if (!earlier.lostAt) {
    toast(`刚才的${earlier.name}还没有结果，请稍等`)
    return false
  }
  const isPaid = await checkPaid(earlier)
  if (isPaid === undefined || (!isPaid && mayStillArrive(earlier.lostAt))) {
    await alertPending(earlier)
    return false
  }
  pending.delete(key)
  if (isPaid) {
    toastPaid(earlier)
    await earlier.succeed()
  }
  return !isPaid
}

/** Takes money or points, but not twice for the same thing. Returns undefined, and tells the user, if the result is unknown. */
export async function takePayment(what: string, payment: Payment): Promise<boolean | undefined> {
  const key = keyOf(what)
  // No `await` unless necessary: a simultaneous call must find this payment in `pending`.
  if (pending.has(key) && !(await mayPay(what))) return undefined
  const page = current()
  pending.set(key, payment)
  const isPaid = (await payment.pay().catch(() => undefined)) ?? ((await checkPaid(payment)) || undefined)
  if (isPaid === undefined) pending.set(key, { ...payment, lostAt: Date.now() })
  else pending.delete(key)
  if (isPaid === false) return false
  hideErrorToast()
  if (!isPaid) await alertPending(payment)
  else if (current() === page) await payment.succeed()
  else toastPaid(payment)
  return isPaid
}
