import { nextTick, ref, shallowRef } from 'vue'
import { $api } from '@/api/global'
import type { Path } from '@/api/path'
import { TechnologyCenter, type WalletOrder } from '@/api/technologyCenter'
import type { ApiResult } from '@/api/types'
import { toast } from '@/platform/dialogs'
import { open as openPage } from '@/platform/pages'
import { isSignedIn } from '@/utils/authStorage'
import { $http, isOK, openLogin } from '@/utils/request'
import { once } from './once'
import { requireLogin } from './requireLogin'

const recharge = () => openPage('pages/my/wallet/recharge')

/** What the service may say to a payment, what the person is asked then, and what a yes does. */
const questions: Record<number, { txt: string; btnTxt: string; act: 'recharge' | 'setPassword' | 'typeAgain' }> = {
  40031: { txt: '账户余额不足，是否立即充值', btnTxt: '立即充值', act: 'recharge' },
  40032: { txt: '您还未设置支付密码，是否设置支付密码', btnTxt: '立即设置', act: 'setPassword' },
  40033: { txt: '密码错误，是否重新输入密码', btnTxt: '重新输入', act: 'typeAgain' },
}

/** Paying an order from the wallet: the sheet of `OrderPay` draws it. `payPath` turns the order into a payment body. */
export function useOrderPay(payPath: () => Path<string>, paid: () => void) {
  const show = ref(false)
  const typing = ref(false)
  const order = shallowRef<WalletOrder>({})
  const question = shallowRef(questions[40031]!)
  const asked = ref(false)
  let body = ''

  function open(given: WalletOrder) {
    order.value = given
    typing.value = false
    show.value = true
  }

  /** From the tap on "购买" to the open sheet: makes the order, reads the balance. */
  const { run: buy } = once(
    async (makeOrder: () => Promise<ApiResult<WalletOrder> | undefined>, title: string | undefined) => {
      const made = await makeOrder()
      if (!isOK(made)) return
      const wallet = await $http.get($api.moneyDetail)
      if (isOK(wallet)) open({ ...made.data, banlance: wallet.data.total, title })
    },
  )

  const { run: pay, busy } = once(async () => {
    if (!isSignedIn()) return openLogin()
    const { price = 0, banlance } = order.value
    if (banlance !== undefined && price > banlance) return recharge()
    const own = (order.value = { ...order.value, payWay: 9 })
    const answer = await $http.post(payPath(), own, { urlencoded: true })
    // The sheet may show another order by now: its password must not pay this one.
    if (!isOK(answer) || own !== order.value) return
    body = answer.data
    typing.value = true
  })

  const { run: checkPwd, busy: paying } = once(async (password: string) => {
    typing.value = false
    const own = order.value
    const answer = await $http.post(TechnologyCenter.pay, { body, password }, { urlencoded: true })
    if (isOK(answer)) {
      if (own === order.value) show.value = false
      toast('支付成功')
      await nextTick()
      return paid()
    }
    const found = own === order.value ? questions[Number(answer?.code)] : undefined
    if (found) question.value = found
    asked.value = !!found
  })

  const answers = {
    recharge() {
      show.value = false
      return recharge()
    },
    setPassword: () => openPage('pages/user/PaymentForget'),
    typeAgain: () => (typing.value = true),
  }
  const popConfirm = () => answers[question.value.act]()

  return { show, typing, order, question, asked, busy, paying, open, buy: requireLogin(buy), pay, checkPwd, popConfirm }
}
