import { computed, ref, shallowRef } from 'vue'
import { courseGoods, Exam, type CourseGoods } from '@/api/exam'
import type { WalletOrder } from '@/api/global'
import { TechnologyCenter } from '@/api/technologyCenter'
import type { ApiResult } from '@/api/types'
import { once } from '@/composables/actions/once'
import { onDataChange } from '@/composables/records/onDataChange'
import { requireLogin } from '@/composables/signIn/requireLogin'
import { toast } from '@/platform/dialogs'
import { open as openPage, usePage } from '@/platform/pages'
import { isSignedIn } from '@/utils/authStorage'
import { $http, isOK, openLogin, outcomeOf, reportChange } from '@/utils/request'
import { forgetPayment, rememberPayment } from './openPayments'
import { alertUnknown, mayPay } from './takePayment'
import { useWallet } from './useWallet'

const recharge = () => openPage('pages/my/wallet/recharge')

/** Error codes of payments, with the question to the user and what happens on confirmation. */
const questions: Record<number, { txt: string; btnTxt: string; act: 'recharge' | 'setPassword' | 'typeAgain' }> = {
  40031: { txt: '账户余额不足，是否立即充值', btnTxt: '立即充值', act: 'recharge' },
  40032: { txt: '您还未设置支付密码，是否设置支付密码', btnTxt: '立即设置', act: 'setPassword' },
  40033: { txt: '密码错误，是否重新输入密码', btnTxt: '重新输入', act: 'typeAgain' },
}

/** An existing order, or a function that creates one. */
export type GivenOrder = WalletOrder | (() => Promise<ApiResult<WalletOrder> | undefined>)

/** For pages that are no list: shows what the user has bought now. `isPaid` is undefined if that is unknown. */
type After = (isPaid?: boolean) => unknown
interface Sale {
  order: WalletOrder
  bill: string
  after?: After
}

export interface OrderPaySettings {
  kind: CourseGoods | 'document'
}

/** Pays an order from the wallet. The component `OrderPay` shows it. */
export function useOrderPay({ kind }: OrderPaySettings) {
  const show = ref(false)
  const typing = ref(false)
  /** What the sheet shows is what is paid: each order comes with its own bill. */
  const sale = shallowRef<Sale>({ order: {}, bill: '' })
  const question = shallowRef(questions[40031]!)
  const asked = ref(false)
  const { wallet, read } = useWallet()
  const page = usePage()
  const balance = computed(() => wallet.value?.total ?? 0)
  const tooLow = computed(() => (sale.value.order.price ?? 0) > balance.value)

  // The user may have recharged. The service may hear of that after they have come back.
  onDataChange(() => show.value && read().catch(() => {}))

  const { run: open } = once(async (title: string | undefined, given: GivenOrder, after?: After) => {
    // Before the order: without an answer, each tap would send another one.
    if (!(await read())) return
    const made = typeof given === 'function' ? await given() : { code: 200, data: given }
    // The service may have refused because the user has already bought it.
    if (!isOK(made)) {
      reportChange(page)
      return after?.(false)
    }
    sale.value = { order: { ...made.data, title }, bill: '', after }
    typing.value = asked.value = false
    show.value = true
  })

  const { run: pay, busy } = once(async () => {
    if (!isSignedIn()) return openLogin()
    if (tooLow.value) {
      // A recharge may be credited with a delay, so check again before asking for another one.
      return (await read()) && tooLow.value && recharge()
    }
    if (!(await mayPay('purchase'))) return
    const own = sale.value
    const payUrl = kind === 'document' ? undefined : courseGoods[kind].payUrl
    const sent = { ...own.order, banlance: balance.value, payUrl, payWay: 9 }
    const path = payUrl ? Exam[payUrl] : TechnologyCenter.libraryPay
    const answer = await $http.query(path, sent, { urlencoded: true })
    if (!isOK(answer)) return ask(Number(answer?.code))
    own.bill = answer.data
    // The user may have opened another order meanwhile.
    typing.value = own === sale.value
  })

  const { run: checkPwd, busy: paying } = once(async (password: string) => {
    typing.value = false
    const own = sale.value
    const sent = { body: own.bill, password }
    // Before the answer: the user may close the app while waiting for it.
    const payment = rememberPayment('purchase', { total: own.order.price })
    const { answer, isDone } = await outcomeOf($http.post(TechnologyCenter.pay, sent, { urlencoded: true }))
    if (isDone !== undefined) forgetPayment(payment)
    const isShown = show.value && own === sale.value
    if (isDone === false) return isShown && ask(Number(answer?.code))
    // On a slow line, the user may have closed the sheet and ordered the same again.
    if (own.order.title === sale.value.order.title) show.value = false
    if (isDone) toast(isShown ? '支付成功' : '刚才的付款已经成功')
    else await alertUnknown()
    await own.after?.(isDone)
  })

  function ask(code: number) {
    // The order may have been paid or closed elsewhere.
    if (!questions[code]) return reportChange(page)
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
    order: computed(() => sale.value.order),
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
