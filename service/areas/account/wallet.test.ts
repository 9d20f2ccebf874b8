// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { $api } from '../../../src/api/global.ts'
import { LoginRegister } from '../../../src/api/loginRegister.ts'
import { path } from '../../../src/api/path.ts'
import { TechnologyCenter } from '../../../src/api/technologyCenter.ts'
import { firstAccount, smsCode } from '../../accounts.ts'
import { testPhone } from '../../testPhone.ts'

test('each order is paid once, also if it is for something that the buyer has already', async () => {
  const phone = testPhone()
  await phone.signIn()
  const { data: recharge } = await phone.post($api.moneyAdd, { total: 10_000, payType: 1 })
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await phone.post(path(recharge.payData.replace('stand-in ', '')))
  vi.advanceTimersByTime(1500)
  vi.useRealTimers()
  const { data: sms } = await phone.post(LoginRegister.sendLogin, new URLSearchParams({ phone: firstAccount.phone }))
  await phone.post(LoginRegister.payPwdSave, { code: smsCode, smsId: (sms as { id: string }).id, numPwd: '246810' })

  const { data } = await phone.get(TechnologyCenter.technologyPage, { size: '100' })
  const { contentId, price } = data.records.find((document) => Number(document.price) > 0)!
  const order = async () => (await phone.post(TechnologyCenter.createOrder, { id: contentId })).data
  const pay = async ({ orderNo = '' }) => {
    const { data: body } = await phone.post(TechnologyCenter.libraryPay, new URLSearchParams({ orderNo }))
    return phone.post(TechnologyCenter.pay, new URLSearchParams({ body, password: '246810' }))
  }
  const [first, second] = [await order(), await order()]
  expect(await pay(first)).toMatchObject({ code: 200 })
  expect(await pay(first)).toMatchObject({ code: 400 })
  expect(await pay(second)).toMatchObject({ code: 200 })
  expect((await phone.get($api.moneyDetail)).data.total).toBe(10_000 - 2 * Number(price) * 100)
})
