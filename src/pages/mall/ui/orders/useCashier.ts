import { computed, onScopeDispose, ref, watch } from 'vue'
import { Mall, type PayableOrderVO } from '@/api/mall'
import { MallOrderStatus } from '@/api/mallOrders'
import { once } from '@/composables/actions/once'
import { useCountdown } from '@/composables/forms/useCountdown'
import { useRecord } from '@/composables/records/useRecord'
import { tellOpen } from '@/composables/wallet/tellOpen'
import { confirm, toast } from '@/platform/dialogs'
import { open, replace, usePage, type Address } from '@/platform/pages'
import { pay as payOutside, type PayProvider } from '@/platform/payment'
import { storage } from '@/platform/storage'
import { useHandOver } from '@/store/handOver'
import { $http, isOK } from '@/utils/request'
import { UnNullString } from '@/utils/tool'
import { isPaid } from './isPaid'

/** Without a provider it is the wallet. */
export interface Channel {
  name: string
  icon: string
  payWay: number
  provider?: PayProvider
}

/** What the page of the result shows; it crosses to there through storage. */
export interface Payment {
  orderNo: string
  payWay: string
  price: number
}

const [, timeToPay] = MallOrderStatus.WAIT_PAY.limit
const resultPage = 'pages/mall/my/order/PayResult/PayResult'

/** What the wallet may say to a password, what the person is asked then, and the page that helps; none is the pad again. */
const questions: Record<number, { text: string; confirmText: string; page?: Address }> = {
  40031: { text: '账户余额不足，是否立即充值', confirmText: '立即充值', page: 'pages/my/wallet/balance' },
  40033: { text: '密码错误，是否重新输入密码', confirmText: '重新输入' },
}

/** By order, also for who left the cashier and comes back: how it may be paid, and whether an answer said so. */
const tried = new Map<string, { channel: Channel; paid?: true }>()
/** Orders whose payment has no answer yet. */
const underWay = new Set<string>()
const untilAnswered = <T>(orderNo: string, payment: Promise<T>) => {
  underWay.add(orderNo)
  return payment.finally(() => underWay.delete(orderNo))
}

/** Takes the money for an order, once: before it asks again, the service says whether the money came. */
export function useCashier(number: string) {
  const { later } = usePage()
  const { record: order, state, load } = useRecord(() => $http.get(Mall.orderfresh, { orderNo: number }))
  const { left, start } = useCountdown()
  watch(order, (order) => order && start(Math.max(0, timeToPay - order.timeout)))
  watch(state, async (state) => {
    if (state !== 'failed' || order.value || !(await isPaid(number).catch(() => false))) return
    toast('这笔订单已经付过了')
    await later(0, () => replace('pages/mall/my/order/MyOrderList/MyOrderList'))
  })

  const handOver = useHandOver()
  /** Also who leaves without an answer finds the orders below as they stand. */
  onScopeDispose(() => (!order.value || tried.has(order.value.orderNo)) && handOver.SET_ORDER_REFRESH(Date.now()))

  /** Nobody is held up who has looked. */
  async function sendToOrders(orderNo: string) {
    tried.delete(orderNo)
    await tellOpen('到“我的订单”看看')
  }

  /** The pad for the payment password is open; the bill goes with the digits. */
  const typing = ref(false)
  let bill = ''

  const keep = ({ orderNo, goodsPrice: price }: PayableOrderVO, { name: payWay }: Channel) =>
    storage.set('orderMap', { orderNo, payWay, price } satisfies Payment)
  const finish = () => later(0, () => replace(resultPage))

  async function payByApp(order: PayableOrderVO, channel: Channel, provider: PayProvider) {
    const { orderNo } = order
    const sent = { orderNo, quitUrl: 'pages/tabbar/home/home', returnUrl: resultPage, payWay: channel.payWay }
    const answer = await $http.post(Mall.orderPay, sent)
    if (!isOK(answer)) return
    tried.set(orderNo, { channel })
    keep(order, channel)
    const paid = await untilAnswered(orderNo, payOutside(provider, answer.data)).then(
      () => true,
      () => isPaid(orderNo),
    )
    if (paid === undefined) return sendToOrders(orderNo)
    if (!paid) return
    tried.set(orderNo, { channel, paid })
    await finish()
  }

  async function payFromWallet({ orderNo }: PayableOrderVO, { payWay }: Channel) {
    const set = await $http.get(Mall.paypwdmanager, undefined, { isPrompt: false })
    if (!isOK(set) && Number(set?.code) !== 400) return
    if (!UnNullString(set?.data?.numPwd)) {
      const text = '您还未设置支付密码，是否立即设置支付密码'
      if (await confirm({ title: '提示', text, confirmText: '设置' })) await open('pages/user/PaymentForget')
      return
    }
    const answer = await $http.post(Mall.orderPay, { orderNo, payWay })
    if (!isOK(answer)) return
    bill = answer.data
    typing.value = true
  }

  const { run: pay, busy } = once(async (channel: Channel) => {
    if (!order.value || !left.value) return toast('订单已经超时，请重新下单')
    const { orderNo } = order.value
    if (underWay.has(orderNo)) return toast('上一笔付款还没有结果，请稍等')
    const before = tried.get(orderNo)
    if (before) {
      const paid = before.paid ?? (await isPaid(orderNo))
      if (paid === undefined) return sendToOrders(orderNo)
      if (paid) {
        keep(order.value, before.channel)
        return finish()
      }
    }
    await (channel.provider ? payByApp(order.value, channel, channel.provider) : payFromWallet(order.value, channel))
  })

  const { run: checkPwd, busy: paying } = once(async (channel: Channel, password: string) => {
    typing.value = false
    if (!order.value) return
    const { orderNo } = order.value
    tried.set(orderNo, { channel })
    const payment = $http.post(Mall.balancePay, { body: bill, password }, { urlencoded: true })
    const answer = await untilAnswered(orderNo, payment).catch(() => undefined)
    const paid = answer ? isOK(answer) : await isPaid(orderNo)
    if (paid) {
      tried.set(orderNo, { channel, paid })
      keep(order.value, channel)
      return finish()
    }
    if (paid === undefined) return sendToOrders(orderNo)
    const question = questions[Number(answer?.code)]
    if (!question) return toast(answer?.msg || '网络错误，请重试')
    const { page, ...asked } = question
    if (!(await confirm({ title: '提示', ...asked }))) return
    if (page) await open(page)
    else typing.value = true
  })

  return { order, state, load, left, typing, pay, checkPwd, busy: computed(() => busy.value || paying.value) }
}
