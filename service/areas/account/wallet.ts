import { $api } from '../../../src/api/global.ts'
import { LoginRegister } from '../../../src/api/loginRegister.ts'
import { path } from '../../../src/api/path.ts'
import { TechnologyCenter } from '../../../src/api/technologyCenter.ts'
import { signedIn, takeCode } from '../../accounts.ts'
import { get, need, newId, post, records, Refusal, type Call } from '../../kit.ts'
import { hearLater, payOrder, setPayPassword, toPay, walletOf } from '../../wallet.ts'
import { dictLabels } from '../common/dictionaries.ts'

interface Recharge {
  userId: string
  total: number
  done?: boolean
}
const recharges = records(() => new Map<string, Recharge>())

function rechargeOf({ world, input }: Call) {
  const recharge = recharges(world).get(input.orderNo)
  if (!recharge) throw new Refusal('充值订单不存在')
  return recharge
}

function order(call: Call, total: number, orderNo = newId()) {
  recharges(call.world).set(orderNo, { userId: signedIn(call).userId, total })
  return orderNo
}

/** A payment that is reported several times counts once. */
function credit({ world }: Call, recharge: Recharge) {
  if (!recharge.done) walletOf(world, recharge.userId).total += recharge.total
  recharge.done = true
}

get($api.moneyDetail, (call) => {
  const { total, pwd } = walletOf(call.world, signedIn(call).userId)
  return { total, pwd: !!pwd }
})

post($api.moneyAdd, (call) => {
  const { total } = need(call.input, { total: '充值金额', payType: '支付方式' })
  if (!Number.isInteger(total) || total <= 0) throw new Refusal('充值金额有误')
  return { payData: toPay(`/api/pay-notify?orderNo=${order(call, total)}`) }
})
post(path<null>('/api/pay-notify'), (call) => {
  const recharge = rechargeOf(call)
  hearLater(() => credit(call, recharge))
})

post($api.iosCreateOrder, (call) => {
  const yuan = Number(dictLabels('ios_pay', call.input.payKey))
  if (!yuan) throw new Refusal('充值商品不存在')
  return order(call, yuan * 100, toPay(newId()))
})
post($api.iosQueryOrder, (call) => {
  signedIn(call)
  const { payload } = need(call.input, { payload: '支付凭证', orderNo: '订单号' })
  if (!String(payload).startsWith('receipt')) throw new Refusal('支付凭证无效')
  credit(call, rechargeOf(call))
})

post(LoginRegister.payPwdSave, (call) => {
  const { userId, phone } = signedIn(call)
  const { code, smsId, numPwd } = need(call.input, { code: '短信验证码', numPwd: '支付密码' })
  if (!/^\d{6}$/.test(numPwd)) throw new Refusal('请输入6位数字的密码')
  takeCode(call.world, phone, smsId, code)
  setPayPassword(walletOf(call.world, userId), numPwd)
})

post(TechnologyCenter.pay, (call) => {
  payOrder(call, call.input.body, call.input.password)
})
