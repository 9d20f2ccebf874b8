import { alert, confirm } from '../dialogs'
import { isPhone, systemName } from '../native'
import { request } from '../network'

export type PayProvider = 'wxpay' | 'alipay'

interface WechatOrder {
  appid: string
  partnerid: string
  prepayid: string
  package: string
  noncestr: string
  timestamp: string | number
  sign: string
}
type AlipayPlugin = { payment(order: string, paid: (result: unknown) => void, failed: (error: unknown) => void): void }

async function wxpay(order: string) {
  const { CapacitorWechat } = await import('@capgo/capacitor-wechat')
  const { appid, partnerid, prepayid, noncestr, timestamp, ...rest } = JSON.parse(order) as WechatOrder
  // iOS knows the account from the build: it wants an address of the account's own with it.
  if (systemName === 'android') await CapacitorWechat.initialize({ appId: appid })
  await CapacitorWechat.sendPaymentRequest({
    partnerId: partnerid,
    prepayId: prepayid,
    nonceStr: noncestr,
    timeStamp: String(timestamp),
    ...rest,
  })
}

const alipay = (order: string) =>
  new Promise((paid, failed) => {
    const { cordova } = globalThis as unknown as { cordova: { plugins: { alipay: AlipayPlugin } } }
    cordova.plugins.alipay.payment(order, paid, failed)
  })

/** Orders of the stand-in service begin with it. They are worth nothing, so a question settles them, on phones too. */
const standIn = 'stand-in '
export const isAsked = (order: string) => !isPhone || order.startsWith(standIn)

/** In place of the payment app. Answers what follows the mark of such an order. */
export async function chooseOutcome(title: string, order: string): Promise<string> {
  if (!order.startsWith(standIn)) {
    await alert({ title, text: '浏览器里不能付款，请在手机 App 里付款' })
    throw new Error('no payment app')
  }
  const text = '这是演示订单，不会扣款，请选择支付结果'
  if (!(await confirm({ title, text, confirmText: '成功', cancelText: '取消' }))) throw new Error('cancelled')
  return order.slice(standIn.length)
}

/** Nobody said whether the payment went through. */
export class PaymentOpen extends Error {}

/** Reports the payment to the address in the order, as the channel would. */
async function asked(provider: PayProvider, order: string) {
  const notify = await chooseOutcome({ wxpay: '微信支付', alipay: '支付宝' }[provider], order)
  if (!notify) return
  await request(notify, { method: 'POST' }).catch((error) => {
    throw new PaymentOpen(String(error))
  })
}

/** An answer that comes back with the person is there by then. */
const answerTime = 5000

/** Who leaves the payment app by the phone's own keys brings none. */
function withoutAnswer(signal: AbortSignal) {
  return new Promise<never>((_, reject) => {
    let wait: ReturnType<typeof setTimeout>
    const look = () => {
      clearTimeout(wait)
      if (!document.hidden) wait = setTimeout(reject, answerTime, new PaymentOpen('no answer'))
    }
    document.addEventListener('visibilitychange', look, { signal })
  })
}

/**
 * Takes a payment for an order string that the service made. Rejects when it failed or was cancelled,
 * and with `PaymentOpen` when nobody knows.
 */
export function pay(provider: PayProvider, order: string): Promise<unknown> {
  if (isAsked(order)) return asked(provider, order)
  const answered = new AbortController()
  const paying = provider === 'wxpay' ? wxpay(order) : alipay(order)
  return Promise.race([paying, withoutAnswer(answered.signal)]).finally(() => answered.abort())
}
