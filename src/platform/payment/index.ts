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

async function wxpay(order: string) {
  const { CapacitorWechat } = await import('@capgo/capacitor-wechat')
  const { appid, partnerid, prepayid, noncestr, timestamp, ...rest } = JSON.parse(order) as WechatOrder
  // On iOS the account is part of the build, because it needs a link that belongs to it.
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

/** Failed and cancelled. With other codes the payment may still go through. */
const unpaidCodes = ['4000', '6001']
async function alipay(order: string) {
  const { Alipay } = await import('./alipay')
  const { status } = await Alipay.pay({ order })
  return status === '9000' || (unpaidCodes.includes(status) ? false : undefined)
}

const providers = { wxpay, alipay }

/** Marks the orders of the stand-in service, which cost nothing. */
const standIn = 'stand-in '
export const isSimulated = (order: string) => !isPhone || order.startsWith(standIn)

/** Asks the user for the outcome. Returns the order without its mark, and rejects when it was not paid. */
export async function simulate(title: string, order: string): Promise<string> {
  if (!order.startsWith(standIn)) {
    await alert({ title, text: '浏览器里不能付款，请在手机 App 里付款' })
    throw new Error('no payment app')
  }
  const text = '这是演示订单，不会扣款，请选择支付结果'
  if (!(await confirm({ title, text, confirmText: '成功', cancelText: '取消' }))) throw new Error('cancelled')
  return order.slice(standIn.length)
}

/** Tells the service about the payment, as the payment provider would. */
async function simulatePayment(provider: PayProvider, order: string) {
  const address = await simulate({ wxpay: '微信支付', alipay: '支付宝' }[provider], order)
  return (
    !address ||
    request(address, { method: 'POST' }).then(
      ({ status }) => status === 200 || undefined,
      () => undefined,
    )
  )
}

/**
 * Resolves when an answer has become unlikely: the payment app does not open, or the user has been back for some seconds
 * after leaving it with the phone's own keys.
 */
function silence(signal: AbortSignal) {
  return new Promise<void>((resolve) => {
    let wait: ReturnType<typeof setTimeout> | number
    function restart(ms: number) {
      clearTimeout(wait)
      if (!document.hidden) wait = setTimeout(resolve, ms)
    }
    restart(20_000)
    document.addEventListener('visibilitychange', () => restart(5000), { signal })
    signal.addEventListener('abort', () => clearTimeout(wait))
  })
}

/**
 * Returns whether the order was paid, or undefined when that is unknown. Calls `late` if the payment app reports a success
 * after that. WeChat's order may come as JSON text or as a record.
 */
export async function pay(
  provider: PayProvider,
  made: string | object,
  late?: () => void,
): Promise<boolean | undefined> {
  const order = typeof made === 'string' ? made : JSON.stringify(made)
  const paying = (isSimulated(order) ? simulatePayment(provider, order) : providers[provider](order)).catch((error) => {
    console.debug('payment', error)
    return false
  })
  if (isSimulated(order)) return paying
  const answered = new AbortController()
  // A failure says nothing any more: the plug-in also drops a request when the next one starts.
  const isSilent = silence(answered.signal).then(() => void paying.then((isPaid) => isPaid && late?.()))
  return Promise.race([paying, isSilent]).finally(() => answered.abort())
}
