import { computed, ref, watch } from 'vue'
import { Mall, type PayableOrderVO } from '@/api/mall'
import { MallOrderStatus } from '@/api/mallOrders'
import { once } from '@/composables/actions/once'
import { useCountdown } from '@/composables/forms/useCountdown'
import { useRecord } from '@/composables/records/useRecord'
import { forgetPayment, openPayment, rememberPayment } from '@/composables/wallet/openPayments'
import { alertUnknown, isOver, mayPay, resumePayment, takePayment } from '@/composables/wallet/takePayment'
import { confirm, shownToast, toast } from '@/platform/dialogs'
import { backTo, open, replace, usePage } from '@/platform/pages'
import { pay as payOutside, type PayProvider } from '@/platform/payment'
import { storage } from '@/platform/storage'
import { $http, hideErrorToast, isOK, outcomeOf, quietly, reportChange } from '@/utils/request'
import { UnNullString } from '@/utils/tool'

/** Without a `provider` it is the wallet. */
export interface Channel {
  name: string
  icon: string
  payWay: number
  provider?: PayProvider
}

/** What the result page shows. It is passed through the storage. */
export interface PaidOrder {
  orderNo: string
  payWay: string
  price: number
}
const resultPage = 'pages/mall/my/order/PayResult/PayResult'
const orderList = 'pages/mall/my/order/MyOrderList/MyOrderList'

const [, paymentTime] = MallOrderStatus.WAIT_PAY.limit

/**
 * Error codes of the wallet, with the question to the user and the page that helps. Without a page, the keypad opens
 * again.
 */
const walletErrors: Record<number, { text: string; confirmText: string; page?: PagePath }> = {
  40031: { text: '账户余额不足，是否立即充值', confirmText: '立即充值', page: 'pages/my/wallet/balance' },
  40033: { text: '密码错误，是否重新输入密码', confirmText: '重新输入' },
}

/** `number` is that of an order, or the common one of the orders of a checkout. */
export function useCashier(number: string) {
  const page = usePage()
  const last = openPayment('order')
  /** A payment app was to pay the order, and its answer has not come: perhaps the phone dropped the page meanwhile. */
  const wasSent = last?.orderNo === number && !last.isFromWallet
  const readOrder = () => $http.get(Mall.orderfresh, { orderNo: number }, wasSent ? quietly : {})
  const { record: order, state, load } = useRecord(readOrder, { reloads: false })
  const { left, start } = useCountdown()
  watch(order, (order) => order && start(Math.max(0, paymentTime - (order.timeout ?? 0))))

  /** Shows the result, or the orders if it is unknown. */
  async function finish(isPaid?: boolean) {
    reportChange(page)
    if (!(await page.stays())) return isPaid && toast('刚才的付款已经成功')
    if (isPaid) await replace(resultPage)
    else if (!(await backTo(orderList))) await replace(orderList)
  }
  /** The order can't be paid any more. */
  async function leave() {
    // The user may have cancelled it, on the page where they are now.
    if (!(await page.stays())) return
    // Orders stay open for days: one that was being paid a moment ago, and can't be paid any more, is paid.
    const isPaid = wasSent && !!storage.get('orderMap')
    if (isPaid) hideErrorToast()
    // The service may have said more.
    else if (!shownToast.value) toast('这笔订单已经支付或取消了')
    await finish(isPaid)
  }
  const leaveIfOver = async () => ((await isOver(number)) ? leave() : undefined)
  watch(state, (state) => ['failed', 'gone'].includes(state) && leaveIfOver())
  void resumePayment('order', () => busy.value, number).then((isKnown) => (isKnown ? leave() : undefined))

  function keepForResult({ orderNo, goodsPrice: price }: PayableOrderVO, { name: payWay }: Channel) {
    const paid: PaidOrder = { orderNo, payWay, price }
    storage.set('orderMap', paid)
  }

  async function payByApp(order: PayableOrderVO, channel: Channel, provider: PayProvider) {
    const { orderNo } = order
    const sent = { orderNo, quitUrl: 'pages/tabbar/home/home', returnUrl: resultPage, payWay: channel.payWay }
    const answer = await $http.post(Mall.orderPay, sent)
    if (!isOK(answer)) return leaveIfOver()
    if (!(await page.stays())) return
    keepForResult(order, channel)
    const isPaid = await takePayment('order', { orderNo: number, total: order.goodsPrice }, (late) =>
      payOutside(provider, answer.data, late),
    )
    if (isPaid === false) storage.remove('orderMap')
    else await finish(isPaid)
  }

  /** The keypad for the payment password is open. */
  const keypadShown = ref(false)
  let bill = ''

  async function payFromWallet({ orderNo }: PayableOrderVO, { payWay }: Channel) {
    const set = await $http.get(Mall.paypwdmanager, undefined, { isPrompt: false })
    if (!isOK(set) && ![400, 1001].includes(Number(set?.code))) return toast(set?.msg || '网络错误，请重试')
    if (!UnNullString(set?.data?.numPwd)) {
      const text = '您还未设置支付密码，是否立即设置支付密码'
      if (await confirm({ title: '提示', text, confirmText: '设置' })) await open('pages/user/PaymentForget')
      return
    }
    const answer = await $http.post(Mall.orderPay, { orderNo, payWay })
    if (!isOK(answer)) return leaveIfOver()
    bill = answer.data
    keypadShown.value = true
  }

  const { run: pay, busy: paying } = once(async (channel: Channel) => {
    if (!order.value || !left.value) return toast('订单已经超时，请重新下单')
    const earlier = openPayment('order')
    // An order is paid from the wallet only once, however often the user tries.
    if (earlier && (channel.provider || !earlier.isFromWallet)) {
      // The service may go on naming the sum of a paid order.
      if (await isOver(number)) return leave()
      if (!(await mayPay('order'))) return
    }
    await (channel.provider ? payByApp(order.value, channel, channel.provider) : payFromWallet(order.value, channel))
  })

  const { run: checkPwd, busy: checking } = once(async (channel: Channel, password: string) => {
    keypadShown.value = false
    const sent = { body: bill, password }
    // Before the answer: the user may leave while waiting for it, and pay by an app.
    const payment = rememberPayment('order', { orderNo: number, total: order.value!.goodsPrice, isFromWallet: true })
    const { answer, isDone } = await outcomeOf($http.post(Mall.balancePay, sent, { urlencoded: true }))
    // Whoever has left may be about to pay the order again, though it is paid now.
    if (isDone === false || (isDone && (await page.stays()))) forgetPayment(payment)
    if (isDone) keepForResult(order.value!, channel)
    if (isDone === undefined) await alertUnknown()
    if (isDone !== false) return finish(isDone)
    const question = walletErrors[Number(answer?.code)]
    if (!question) return toast(answer?.msg || '网络错误，请重试')
    const { page: help, ...asked } = question
    if (!(await confirm({ title: '提示', ...asked }))) return
    if (help) await open(help)
    else keypadShown.value = true
  })

  const busy = computed(() => paying.value || checking.value)
  return { order, state, load, left, keypadShown, pay, checkPwd, busy }
}
