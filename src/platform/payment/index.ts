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
interface AlipayPlugin {
  payment(order: string, paid: () => void, unpaid: (result?: { resultStatus?: string }) => void): void
}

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
  return true
}

/** Failed and cancelled. With Alipay's other codes the payment may still go through. */
const unpaidCodes = ['4000', '6001']
const alipay = (order: string) =>
  new Promise<boolean | undefined>((settle) => {
    const { cordova } = globalThis as unknown as { cordova: { plugins: { alipay: AlipayPlugin } } }
    cordova.plugins.alipay.payment(
      order,
      () => settle(true),
      (result) => settle(unpaidCodes.includes(result?.resultStatus ?? '') ? false : undefined),
    )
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

/** Reports the payment to the address in the order, as the channel would. */
async function asked(provider: PayProvider, order: string) {
  const notify = await chooseOutcome({ wxpay: '微信支付', alipay: '支付宝' }[provider], order)
  return (
    !notify ||
    request(notify, { method: 'POST' }).then(
      () => true,
      () => undefined,
    )
  )
}

/** An answer that comes back with the person is there by then. */
const answerTime = 5000

/** Who leaves the payment app by the phone's own keys brings none. */
function withoutAnswer(signal: AbortSignal) {
  return new Promise<undefined>((resolve) => {
    let wait: ReturnType<typeof setTimeout> | number
    const look = () => {
      clearTimeout(wait)
      if (!document.hidden) wait = setTimeout(resolve, answerTime)
    }
    document.addEventListener('visibilitychange', look, { signal })
  })
}

/** Takes a payment for an order string of the service. Answers whether it was paid, and nothing when nobody knows. */
export async function pay(provider: PayProvider, order: string): Promise<boolean | undefined> {
  const answered = new AbortController()
  try {
    if (isAsked(order)) return await asked(provider, order)
    const paying = provider === 'wxpay' ? wxpay(order) : alipay(order)
    return await Promise.race([paying, withoutAnswer(answered.signal)])
  } catch (error) {
    console.debug('payment', error)
    return false
  } finally {
    answered.abort()
  }
}
