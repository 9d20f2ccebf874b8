import { computed, ref, shallowRef } from 'vue'
import type { WalletOrder } from '@/api/global'
import { TechnologyCenter } from '@/api/technologyCenter'
import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { toast } from '@/platform/dialogs'
import { onShow, open as openPage } from '@/platform/pages'
import { isSignedIn } from '@/utils/authStorage'
import { $http, isOK, openLogin, outcomeOf } from '@/utils/request'
import { walletKinds } from './paymentKinds'
import { mayPay, takePayment } from './takePayment'
import { useWallet } from './useWallet'

const succeed = () => toast('支付成功')
const recharge = () => openPage('pages/my/wallet/recharge')

/** Error codes of payments, with the question to the user and what happens on confirmation. */
const questions: Record<number, { txt: string; btnTxt: string; act: 'recharge' | 'setPassword' | 'typeAgain' }> = {
  40031: { txt: '账户余额不足，是否立即充值', btnTxt: '立即充值', act: 'recharge' },
  40032: { txt: '您还未设置支付密码，是否设置支付密码', btnTxt: '立即设置', act: 'setPassword' },
  40033: { txt: '密码错误，是否重新输入密码', btnTxt: '重新输入', act: 'typeAgain' },
}

/** An existing order, or a function that creates one. */
export type GivenOrder = WalletOrder | (() => Promise<ApiResult<WalletOrder> | undefined>)

export interface OrderPaySettings {
  kind: keyof typeof walletKinds
  /**
   * Shows what the user has bought now: reloads the list (`list.refreshAfterPayment`) or leaves the page. `isPaid` is
   * undefined if that is unknown.
   */
  after: (isPaid?: boolean) => unknown
}

/** Pays an order from the wallet. The component `OrderPay` shows it. */
export function useOrderPay({ kind, after }: OrderPaySettings) {
  const show = ref(false)
  const typing = ref(false)
  const order = shallowRef<WalletOrder>({})
  const question = shallowRef(questions[40031]!)
  const asked = ref(false)
  const { wallet, read } = useWallet()
  const balance = computed(() => wallet.value?.total ?? 0)
  const tooLow = computed(() => (order.value.price ?? 0) > balance.value)
  let body = ''
  /** The service's numbers for what the user buys. */
  let paidFor: string[] = []

  // The user may return from the recharge page.
  onShow(() => show.value && read().catch(() => {}))

  const { run: open } = once(async (title: string | undefined, given: GivenOrder, ...ids: string[]) => {
    if (!(await mayPay({ kind, paidFor: ids, succeed }))) return after()
    const made = typeof given === 'function' ? await given() : { code: 200, data: given }
    // The service may have refused because the user has already bought it.
    if (!isOK(made)) return after(false)
    if (!(await read())) return
    order.value = { ...made.data, title }
    paidFor = ids
    typing.value = false
    show.value = true
  })

  const { run: pay, busy } = once(async () => {
    if (!isSignedIn()) return openLogin()
    if (tooLow.value) {
      // A recharge may be credited with a delay, so check again before asking for another one.
      return (await read()) && tooLow.value && recharge()
    }
    const own = order.value
    const sent = { ...own, banlance: balance.value, payWay: 9 }
    const answer = await $http.post(walletKinds[kind].payPath, sent, { urlencoded: true })
    // The user may have opened another order meanwhile; its password must not pay this one.
    if (!isOK(answer) || own !== order.value) return
    body = answer.data
    typing.value = true
  })

  const { run: checkPwd, busy: paying } = once(async (password: string) => {
    typing.value = false
    let answer: ApiResult | undefined
    const payment = { kind, orderNo: order.value.orderNo, paidFor, succeed }
    const isPaid = await takePayment(payment, async () => {
      const sent = $http.post(TechnologyCenter.pay, { body, password }, { urlencoded: true })
      const outcome = await outcomeOf(sent)
      answer = outcome.answer
      // Without a result the order may be paid: hide the payment sheet until that is known.
      show.value = outcome.isDone === false
      return outcome.isDone
    })
    if (isPaid === false) return ask(Number(answer?.code))
    await after(isPaid)
  })

  function ask(code: number) {
    if (!questions[code] || !show.value) return
    question.value = questions[code]
    asked.value = true
  }
  const answers = {
    recharge() {
      show.value = false
      return recharge()
    },
    setPassword: () => openPage('pages/user/PaymentForget'),
    typeAgain: () => (typing.value = true),
  }
  const popConfirm = () => answers[question.value.act]()

  return {
    show,
    typing,
    order,
    balance,
    tooLow,
    question,
    asked,
    busy,
    paying,
    open: requireLogin(open),
    pay,
    checkPwd,
    popConfirm,
  }
}
