import { $api } from '../../../src/api/global.ts'
import { LoginRegister } from '../../../src/api/loginRegister.ts'
import type { UserInfo } from '../../../src/api/types.ts'
import {
  accounts,
  accountWith,
  addAccount,
  digest,
  issueTokens,
  ownAccount,
  personOf,
  phoneOf,
  sendCode,
  signedIn,
  takeCode,
  type Account,
} from '../../accounts.ts'
import { get, need, post, Refusal, type Call } from '../../kit.ts'
import { dictLabels } from '../common/dictionaries.ts'
import { regionNames } from '../common/regions.ts'
import { showFigures } from '../show/posts.ts'

function needFree({ world }: Call, phone: string) {
  if (accountWith(world, phone)) throw new Refusal('该手机号已注册')
}

function known({ world }: Call, phone: string): Account {
  const account = accountWith(world, phone)
  if (!account) throw new Refusal('该手机号未注册')
  return account
}

/** Some paths report a refusal in the data of a successful answer. */
function refuseInside<T>(answer: () => T, data: (message: string) => unknown): T | Response {
  try {
    return answer()
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return Response.json({ code: 200, success: true, data: data(error.message), msg: error.message })
  }
}

const sms = (check?: (call: Call, phone: string) => unknown) => (call: Call) =>
  refuseInside(
    () => {
      check?.(call, call.input.phone)
      return sendCode(call.world, call.input.phone)
    },
    () => 4012,
  )
post(LoginRegister.sendRegister, sms(needFree))
post(LoginRegister.sendLogin, sms(known))
post(LoginRegister.sendSms, (call) => {
  // Forms send the phone in their body, JSON requests in their query.
  const isJson = call.request.header('content-type')?.includes('json')
  return sms(known)(isJson ? { ...call, input: call.request.query() } : call)
})
post($api.sendValidate, sms())

const proof = { phone: '手机号', smsCode: '短信验证码', password: '密码' }

post(LoginRegister.register, (call) => {
  const { phone, password, smsId, smsCode } = need(call.input, proof)
  needFree(call, phone)
  const stored = digest(password)
  takeCode(call.world, phone, smsId, smsCode)
  addAccount(call.world, phone, stored)
})

post(LoginRegister.resetPassword, (call) => {
  const { phone, password, smsId, smsCode } = need(call.input, proof)
  const account = known(call, phone)
  const stored = digest(password)
  takeCode(call.world, phone, smsId, smsCode)
  account.password = stored
})

/** The account that a token request proves to own, by a refresh token, an SMS code or a hashed password. */
function granted(call: Call): Account {
  const { grant_type, username, password, sms_id, refresh_token } = call.input
  if (grant_type === 'refresh_token') {
    const account = accounts(call.world).find(({ refresh }) => refresh.delete(refresh_token))
    if (!account) throw new Refusal('登录已过期，请重新登录')
    return account
  }
  const account = known(call, username)
  if (grant_type === 'sms') takeCode(call.world, username, sms_id, password)
  else if (password !== account.password) throw new Refusal('密码错误')
  return account
}

/** The app's own credentials. */
const client = process.env.VITE_CLIENT ?? btoa('kestova-app:phone')

post(LoginRegister.oauthToken, (call) => {
  if (call.request.header('authorization') !== `Basic ${client}`) throw new Refusal('客户端认证失败', 401, 401)
  return refuseInside(
    () => issueTokens(granted(call)),
    (error_description) => ({ error_code: 400, error_description }),
  )
})

post(LoginRegister.logout, (call) => {
  const { access, refresh } = ownAccount(call)
  access.clear()
  refresh.clear()
})

get(LoginRegister.cancellation, (call) => {
  const all = accounts(call.world)
  all.splice(all.indexOf(ownAccount(call)), 1)
})

const labelled = (person: UserInfo): UserInfo => ({
  ...person,
  sexName: ['', '男', '女'][person.sex ?? 0],
  liveRegionValue: regionNames(person.liveRegion),
  regionValue: regionNames(person.liveRegion),
  titleLevelValue: dictLabels('title_level', person.titleLevel),
  workStatusName: dictLabels('job_status', person.workStatus),
})

get($api.getPersonInfo, (call) => {
  const { userId } = call.input
  if (!userId) return { ...labelled(signedIn(call)), account: signedIn(call).phone }
  const person = personOf(call.world, userId)
  if (!person) throw new Refusal('用户不存在')
  return { ...labelled(person), ...showFigures(call, userId), phone: undefined, account: undefined }
})

post($api.updateInfo, (call) => {
  const person = signedIn(call)
  const { userId, id, phone } = person
  // The app sends the whole record: a missing field was deleted.
  const gone = Object.fromEntries(Object.keys(person).map((field) => [field, undefined]))
  Object.assign(person, gone, need(call.input, { name: '昵称' }), { userId, id, phone })
})

// An account gets a new phone number in two steps: an SMS code for the old number, then one for the new.
get($api.sendOPhone, (call) => sendCode(call.world, signedIn(call).phone))
get($api.codeValidate, (call) => {
  const account = ownAccount(call)
  takeCode(call.world, account.person.phone, call.input.smsId, call.input.code)
  account.mayMove = true
})
get($api.sendNPhone, (call) => {
  signedIn(call)
  needFree(call, call.input.phone)
  return sendCode(call.world, call.input.phone)
})
get($api.sendBindPhone, (call) => {
  const account = ownAccount(call)
  const { nCode, nSmsId } = call.input
  const phone = phoneOf(call.world, nSmsId)
  if (!account.mayMove) throw new Refusal('请先验证原手机号')
  if (phone) needFree(call, phone)
  takeCode(call.world, phone, nSmsId, nCode)
  account.person.phone = phone
  account.mayMove = false
})
