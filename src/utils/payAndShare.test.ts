import { expect, test, vi } from 'vitest'
import { watch } from 'vue'
import { shownDialog } from '@/platform/dialogs'
import { setPay } from './payAndShare'

const answers = vi.fn<() => Promise<Response>>()
vi.stubGlobal('fetch', answers)

const order = { type: 'wxpay' as const, orderNo: '1', payWay: '2' }
/** Returns the dialog that a browser shows instead of a payment, and the result passed to `done`. */
async function paid(answer: object, choice = false) {
  answers.mockResolvedValueOnce(Response.json(answer))
  const done = vi.fn<Parameters<typeof setPay>[1]>()
  const paying = setPay(order, done)
  const question = new Promise((shown) => watch(shownDialog, shown, { once: true }))
  await Promise.race([question, paying])
  const asked = shownDialog.value?.text
  shownDialog.value?.answer(choice)
  await paying
  return [asked, done.mock.lastCall?.[0].success]
}

test('pays only orders that the service created, and reports the result', async () => {
  const question = '这是演示订单，不会扣款，请选择支付结果'
  expect(await paid({ code: 400, msg: '保证金已缴' })).toEqual([undefined, false])
  expect(await paid({ code: 200, data: 'stand-in ' })).toEqual([question, false])
  expect(await paid({ code: 200, data: 'stand-in ' }, true)).toEqual([question, true])
})

test('a browser never reports a real order as paid, but says where to pay', async () => {
  const order = { code: 200, data: 'app_id=2021&method=alipay.trade.app.pay' }
  expect(await paid(order, true)).toEqual(['浏览器里不能付款，请在手机 App 里付款', false])
})
