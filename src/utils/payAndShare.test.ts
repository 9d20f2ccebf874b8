import { expect, test, vi } from 'vitest'
import { shownDialog } from '@/platform/dialogs'
import { setPay } from './payAndShare'

const answers = vi.fn<() => Promise<Response>>()
vi.stubGlobal('fetch', answers)

const order = { type: 'wxpay' as const, orderNo: '1', payWay: 1 }
/** Pays, and gives what `done` was told. The browser's payment asks for its outcome. */
async function paid(answer: object, choice = false) {
  answers.mockResolvedValueOnce(Response.json(answer))
  const done = vi.fn<Parameters<typeof setPay>[1]>()
  const paying = setPay(order, done)
  const question = vi.waitUntil(() => shownDialog.value, { timeout: 100 })
  const asked = await question.then(
    (dialog) => (dialog.answer(choice), true),
    () => false,
  )
  await paying
  return [asked, done.mock.lastCall?.[0].success]
}

test('a payment starts only with an order of the service, and tells how it ended', async () => {
  expect(await paid({ code: 400, msg: '保证金已缴' })).toEqual([false, false])
  expect(await paid({ code: 200, data: 'stand-in ' })).toEqual([true, false])
  expect(await paid({ code: 200, data: 'stand-in ' }, true)).toEqual([true, true])
})
