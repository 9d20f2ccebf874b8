import { mayStillArrive } from '@/composables/actions/sendNew'
import { alert, toast } from '@/platform/dialogs'
import { current } from '@/platform/pages'

export interface Payment {
  /** Answers whether it was paid; nothing, or no answer at all, leaves that open. */
  pay: () => Promise<boolean | undefined>
  /** Asks the service the same, where it tells. */
  isPaid?: () => Promise<boolean | undefined>
  /** Shows the person what was paid. */
  succeed: () => unknown
  /** Where the person can see what became of it: `请先…`. */
  look: string
}

/** By what is paid for, beyond the pages on which it began: payments without an answer, and since when it is missing. */
const open = new Map<string, Payment & { lostAt?: number }>()

/**
 * Whether money or points may be asked for. While an earlier payment for the same is open nobody is invited to pay twice;
 * one that has arrived meanwhile is shown instead.
 */
export async function mayPay(what: string): Promise<boolean> {
  const earlier = open.get(what)
  if (!earlier) return true
  if (!earlier.lostAt) {
    toast('上一笔付款还没有结果，请稍等')
    return false
  }
  const isPaid = await earlier.isPaid?.().catch(() => undefined)
  if (!isPaid && mayStillArrive(earlier.lostAt)) {
    await tellOpen(earlier)
    return false
  }
  open.delete(what)
  if (isPaid) await earlier.succeed()
  return !isPaid
}

const tellOpen = ({ look }: Payment) => alert({ title: '付款结果还没有确认', text: `请先${look}，不要马上再付一次` })

/** Takes money or points once. Answers whether that worked; nothing when nobody knows, of which the person is told. */
export async function takePayment(what: string, payment: Payment): Promise<boolean | undefined> {
  if (open.has(what) && !(await mayPay(what))) return undefined
  const page = current()
  open.set(what, payment)
  const isPaid =
    (await payment.pay().catch(() => undefined)) ?? ((await payment.isPaid?.().catch(() => undefined)) || undefined)
  if (isPaid === undefined) {
    open.set(what, { ...payment, lostAt: Date.now() })
    await tellOpen(payment)
  } else {
    open.delete(what)
    if (isPaid && current() === page) await payment.succeed()
    else if (isPaid) toast('付款成功')
  }
  return isPaid
}
