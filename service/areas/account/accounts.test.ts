// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest'
import { $api } from '../../../src/api/global.ts'
import { LoginRegister } from '../../../src/api/loginRegister.ts'
import type { Path } from '../../../src/api/path.ts'
import type { SmsTicket } from '../../../src/api/types.ts'
import { digest, firstAccount, smsCode } from '../../accounts.ts'
import { seedId } from '../../kit.ts'
import { testPhone } from '../../testPhone.ts'

type Phone = ReturnType<typeof testPhone>

const newcomer = '13900139000'
const smsTo = async (phone: Phone, path: Path<SmsTicket | number>, to: string) =>
  ((await phone.post(path, new URLSearchParams({ phone: to }))).data as SmsTicket).id

afterEach(() => vi.useRealTimers())

test('an account from its registration to its end', async () => {
  const phone = testPhone()
  const register = { phone: newcomer, smsCode, smsId: await smsTo(phone, LoginRegister.sendRegister, newcomer) }
  expect(await phone.post(LoginRegister.register, { ...register, password: 'first1' })).toMatchObject({ code: 200 })
  await phone.signIn(newcomer, 'first1')
  expect((await phone.get($api.getPersonInfo)).data).toMatchObject({ phone: newcomer, name: '用户9000' })

  const person = { name: '小何', sex: 2, liveRegion: '52,5203', userId: 'another', phone: '13800138000' }
  await phone.post($api.updateInfo, person)
  const saved = { name: '小何', sexName: '女', liveRegionValue: '贵州省,遵义市', phone: newcomer }
  expect((await phone.get($api.getPersonInfo)).data).toMatchObject(saved)

  const reset = { phone: newcomer, smsCode, smsId: await smsTo(phone, LoginRegister.sendSms, newcomer) }
  await phone.post(LoginRegister.resetPassword, { ...reset, password: digest('second2') })
  expect(await phone.signIn(newcomer, 'first1')).toEqual({ error_code: 400, error_description: '密码错误' })
  expect(await phone.signIn(newcomer, 'second2')).toHaveProperty('access_token')

  const sms_id = await smsTo(phone, LoginRegister.sendLogin, newcomer)
  const bySms = { grant_type: 'sms', username: newcomer, password: smsCode, sms_id }
  const { data: tokens } = await phone.post(LoginRegister.oauthToken, bySms)
  phone.useToken(tokens.access_token)
  expect(await phone.get(LoginRegister.cancellation)).toMatchObject({ code: 200 })
  expect(await phone.get($api.getPersonInfo)).toMatchObject({ code: 401, data: null })
  expect(await phone.signIn(newcomer, 'second2')).toMatchObject({ error_code: 400 })
})

test('an access token lasts two hours, a refresh token serves once', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const phone = testPhone()
  const { refresh_token } = await phone.signIn()
  const renew = async () =>
    (await phone.post(LoginRegister.oauthToken, { grant_type: 'refresh_token', refresh_token })).data

  vi.advanceTimersByTime(119 * 60_000)
  const renewed = await renew()
  expect(await renew()).toMatchObject({ error_code: 400 })
  expect(await phone.get($api.getPersonInfo), 'calls under way keep the old token').toMatchObject({ code: 200 })
  vi.advanceTimersByTime(60_000)
  expect(await phone.get($api.getPersonInfo)).toMatchObject({ code: 401 })
  phone.useToken(renewed.access_token)
  expect(await phone.get($api.getPersonInfo)).toMatchObject({ code: 200 })
})

test('an account moves to another phone only after the old one took a code', async () => {
  const phone = testPhone()
  await phone.signIn()
  const bind = async () => {
    const { data } = await phone.get($api.sendNPhone, { phone: newcomer })
    return phone.get($api.sendBindPhone, { nCode: smsCode, nSmsId: data.id })
  }
  expect(await bind()).toMatchObject({ code: 400, msg: '请先验证原手机号' })
  const { data: old } = await phone.get($api.sendOPhone, { phone: firstAccount.phone })
  await phone.get($api.codeValidate, { code: smsCode, smsId: old.id })
  expect(await bind()).toMatchObject({ code: 200 })
  expect(await phone.signIn(newcomer)).toHaveProperty('access_token')
})

test("another person's record keeps the phone number to itself", async () => {
  const { data } = await testPhone().get($api.getPersonInfo, { userId: seedId('杨秀芬') })
  expect(data.name).toBe('杨秀芬')
  expect(data).not.toHaveProperty('phone')
})

const { phone: taken, password } = firstAccount
const proof = { smsId: '1', smsCode }
test.each<[string, Path, object, object]>([
  [
    'a typed password at sign-in',
    LoginRegister.oauthToken,
    { username: taken, password },
    { data: { error_code: 400 } },
  ],
  ['no password at sign-in', LoginRegister.oauthToken, { username: newcomer }, { data: { error_code: 400 } }],
  ['an empty refresh token', LoginRegister.oauthToken, { grant_type: 'refresh_token' }, { data: { error_code: 400 } }],
  ['a sign-in code for a stranger', LoginRegister.sendLogin, { phone: newcomer }, { code: 200, data: 4012 }],
  ['a registration code for a member', LoginRegister.sendRegister, { phone: taken }, { code: 200, data: 4012 }],
  ['a code for a landline', $api.sendValidate, { phone: '0851-8123456' }, { code: 200, data: 4012 }],
  ['a registration without a code', LoginRegister.register, { phone: newcomer, password }, { code: 400 }],
  ['a code nobody asked for', LoginRegister.register, { phone: newcomer, password, ...proof }, { code: 400 }],
  ['a short password', LoginRegister.resetPassword, { phone: taken, password: '12345', ...proof }, { code: 400 }],
  ['saving while signed out', $api.updateInfo, { name: '小何' }, { code: 401 }],
])('refuses %s', async (_, path, body, answer) => {
  expect(await testPhone().post(path, body)).toMatchObject(answer)
})

test('refuses an app that the token service does not know, and a code sent to another phone', async () => {
  const phone = testPhone()
  const smsId = await smsTo(phone, LoginRegister.sendRegister, newcomer)
  const reset = { phone: taken, password: 'stolen1', smsCode, smsId }
  expect(await phone.post(LoginRegister.resetPassword, reset)).toMatchObject({ code: 400 })
  phone.headers.set('authorization', 'Basic wrong')
  expect(await phone.post(LoginRegister.oauthToken, { username: taken, password: digest(password) })).toMatchObject({
    code: 401,
    data: null,
  })
})
