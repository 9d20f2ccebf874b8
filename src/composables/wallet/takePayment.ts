import { mayStillArrive } from '@/composables/actions/sendNew'
import { alert, toast } from '@/platform/dialogs'
import { current } from '@/platform/pages'
import { withTimeout } from '@/platform/withTimeout'
import { useSession } from '@/store/session'
import { unsayError } from '@/utils/request'

export interface Payment {
  /** What the person calls it. */
  name: '付款' | '兑换' | '充值'
  /** Answers whether it was paid; nothing, or no answer at all, leaves that open. */
  pay: () => Promise<boolean | undefined>
  /** Asks the service the same, where it tells. */
  isPaid?: () => Promise<boolean | undefined>
  /** Shows the person what was paid. */
  succeed: () => unknown
  /** Where the person can see what became of it: `请先…`. */
  look: string
}

/** Payments without an answer, and since when it is missing. They outlive the pages on which they began. */
const open = new Map<string, Payment & { lostAt?: number }>()
/** By who pays and what for. */
const keyOf = (what: string) => `${useSession().userId} ${what}`

const lookUp = async ({ isPaid = async () => false }: Payment) => withTimeout(isPaid()).catch(() => undefined)
const tellOpen = ({ name, look }: Payment) =>
  alert({ title: `${name}结果还没有确认`, text: `请先${look}，不要重复${name}` })
const tellPaid = ({ name }: Payment) => toast(`刚才的${name}已经成功`)

/**
 * Whether money or points may be asked for. While an earlier payment for the same is open nobody is invited to pay twice;
 * one that has arrived meanwhile is shown instead.
 */
export async function mayPay(what: string): Promise<boolean> {
  const key = keyOf(what)
  const earlier = open.get(key)
  if (!earlier) return true
  if (!earlier.lostAt) {
    toast(`刚才的${earlier.name}还没有结果，请稍等`)
    return false
  }
  const isPaid = await lookUp(earlier)
  if (isPaid === undefined || (!isPaid && mayStillArrive(earlier.lostAt))) {
    await tellOpen(earlier)
    return false
  }
  open.delete(key)
  if (isPaid) {
    tellPaid(earlier)
    await earlier.succeed()
  }
  return !isPaid
}

/** Takes money or points once. Answers whether that worked; nothing when nobody knows, of which the person is told. */
export async function takePayment(what: string, payment: Payment): Promise<boolean | undefined> {
  const key = keyOf(what)
  // Where nothing is open nothing is waited for: a second one may come at the same moment.
  if (open.has(key) && !(await mayPay(what))) return undefined
  const page = current()
  open.set(key, payment)
  const isPaid = (await payment.pay().catch(() => undefined)) ?? ((await lookUp(payment)) || undefined)
  if (isPaid === undefined) open.set(key, { ...payment, lostAt: Date.now() })
  else open.delete(key)
  if (isPaid === false) return false
  unsayError()
  if (!isPaid) await tellOpen(payment)
  else if (current() === page) await payment.succeed()
  else tellPaid(payment)
  return isPaid
}
