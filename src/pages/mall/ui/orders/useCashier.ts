import { computed, onScopeDispose, ref, watch } from 'vue'
import { Mall, type PayableOrderVO } from '@/api/mall'
import { MallOrderStatus } from '@/api/mallOrders'
import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { useCountdown } from '@/composables/forms/useCountdown'
import { useRecord } from '@/composables/records/useRecord'
import { stateOfOrders } from '@/composables/wallet/paymentKinds'
import { mayPay, takePayment } from '@/composables/wallet/takePayment'
import { confirm, toast } from '@/platform/dialogs'
import { open, replace, usePage } from '@/platform/pages'
import { pay as payOutside, type PayProvider } from '@/platform/payment'
import { storage } from '@/platform/storage'
import { withTimeout } from '@/platform/withTimeout'
import { useHandOver } from '@/store/handOver'
import { $http, isOK, outcomeOf } from '@/utils/request'
import { UnNullString } from '@/utils/tool'
import { ordersOf, type OrderedItem } from './newOrder'
import { resultPage, showPaidOrder, type PaidOrder } from './showPaidOrder'

/** Without a `provider` it is the wallet. */
export interface Channel {
  name: string
  icon: string
  payWay: number
  provider?: PayProvider
}

const [, paymentTime] = MallOrderStatus.WAIT_PAY.limit

/**
 * Error codes of the wallet, with the question to the user and the page that helps. Without a page, the keypad opens
 * again.
 */
const walletErrors: Record<number, { text: string; confirmText: string; page?: PagePath }> = {
  40031: { text: '账户余额不足，是否立即充值', confirmText: '立即充值', page: 'pages/my/wallet/balance' },
  40033: { text: '密码错误，是否重新输入密码', confirmText: '重新输入' },
}

/** `number` is that of an order, or the common one of the orders for these `items`. */
export function useCashier(number: string, items?: OrderedItem[]) {
  const { later, visible } = usePage()
  const { record: order, state, load } = useRecord(() => $http.get(Mall.orderfresh, { orderNo: number }))
  const { left, start } = useCountdown()
  watch(order, (order) => order && start(Math.max(0, paymentTime - order.timeout)))

  /** Found only once, because later ones may have the same goods. */
  const orders = items ? withTimeout(ordersOf(items)).catch(() => [number]) : [number]

  async function leaveIfEnded() {
    const state = await stateOfOrders(await orders).catch(() => 'unpaid')
    if (state === 'unpaid') return
    toast('这笔订单已经支付或取消了')
    await later(0, () => replace('pages/mall/my/order/MyOrderList/MyOrderList'))
  }
  watch(state, (state) => state === 'failed' && !order.value && leaveIfEnded())

  const handOver = useHandOver()
  const refreshOrders = () => handOver.SET_ORDER_REFRESH(Date.now())
  onScopeDispose(() => order.value || refreshOrders())

  /** The keypad for the payment password is open. */
  const keypadShown = ref(false)
  let bill = ''

  async function takeMoney(order: PayableOrderVO, channel: Channel, pay: Parameters<typeof takePayment>[1]) {
    const { orderNo, goodsPrice: price } = order
    const paidFor = await orders
    const result: PaidOrder = { orderNo, orders: paidFor, payWay: channel.name, price }
    storage.set('orderMap', result)
    const payment = { kind: 'order' as const, paidFor, result, succeed: showPaidOrder }
    // The user may have left, and sees the orders below.
    const isPaid = await takePayment(payment, (late) => pay(late).finally(refreshOrders))
    if (isPaid === false) storage.remove('orderMap')
    return isPaid
  }

  async function payByApp(order: PayableOrderVO, channel: Channel, provider: PayProvider) {
    const { orderNo } = order
    const sent = { orderNo, quitUrl: 'pages/tabbar/home/home', returnUrl: resultPage, payWay: channel.payWay }
    const answer = await $http.post(Mall.orderPay, sent)
    if (!isOK(answer)) return leaveIfEnded()
    if (visible.value) await takeMoney(order, channel, (late) => payOutside(provider, answer.data, late))
  }

  async function payFromWallet({ orderNo }: PayableOrderVO, { payWay }: Channel) {
    const set = await $http.get(Mall.paypwdmanager, undefined, { isPrompt: false })
    if (!isOK(set) && Number(set?.code) !== 400) return toast(set?.msg || '网络错误，请重试')
    if (!UnNullString(set?.data?.numPwd)) {
      const text = '您还未设置支付密码，是否立即设置支付密码'
      if (await confirm({ title: '提示', text, confirmText: '设置' })) await open('pages/user/PaymentForget')
      return
    }
    const answer = await $http.post(Mall.orderPay, { orderNo, payWay })
    if (!isOK(answer)) return leaveIfEnded()
    bill = answer.data
    keypadShown.value = true
  }

  const { run: pay, busy } = once(async (channel: Channel) => {
    if (!order.value || !left.value) return toast('订单已经超时，请重新下单')
    if (!(await mayPay({ kind: 'order', paidFor: await orders, succeed: showPaidOrder }))) return
    await (channel.provider ? payByApp(order.value, channel, channel.provider) : payFromWallet(order.value, channel))
  })

  const { run: checkPwd, busy: paying } = once(async (channel: Channel, password: string) => {
    keypadShown.value = false
    if (!order.value) return
    let answer: ApiResult | undefined
    const isPaid = await takeMoney(order.value, channel, async () => {
      const outcome = await outcomeOf($http.post(Mall.balancePay, { body: bill, password }, { urlencoded: true }))
      answer = outcome.answer
      return outcome.isDone
    })
    if (isPaid !== false) return
    const question = walletErrors[Number(answer?.code)]
    if (!question) return toast(answer?.msg || '网络错误，请重试')
    const { page, ...asked } = question
    if (!(await confirm({ title: '提示', ...asked }))) return
    if (page) await open(page)
    else keypadShown.value = true
  })

  return { order, state, load, left, keypadShown, pay, checkPwd, busy: computed(() => busy.value || paying.value) }
}
