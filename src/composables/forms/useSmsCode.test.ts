import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { path } from '@/api/path'
import type { SmsTicket } from '@/api/types'
import { shownToast } from '@/platform/dialogs'
import { Page, pageKey } from '@/platform/pages'
import { $http } from '@/utils/request'
import { useOwnCode, useSmsCode } from './useSmsCode'

const url = path<SmsTicket | number>('/api/sms')
const phone = () => '13800138000'
const uses = {
  'a visitor': () => useSmsCode(url, phone),
  'a signed-in user': () => useOwnCode(phone, () => $http.get(url)),
}

test.each([
  ['a visitor', '{"code":200,"data":null}', '网络错误，请重试'],
  ['a signed-in user', '{"code":200,"data":null}', '网络错误，请重试'],
  ['a visitor', '{"code":200,"data":4012,"msg":"今天的短信已发完"}', '今天的短信已发完'],
  ['a signed-in user', '{"code":200,"data":4012,"msg":"今天的短信已发完"}', '今天的短信已发完'],
  ['a visitor', '{"code":200,"data":4012,"msg":"操作成功"}', '短信没有发出，请核对手机号，或稍后再试'],
] as const)('%s who asks for a code and gets %s is told: %s', async (who, answer, told) => {
  vi.stubGlobal('fetch', async () => new Response(answer))
  shownToast.value = undefined
  let used!: ReturnType<(typeof uses)[typeof who]>
  const view = defineComponent(() => {
    used = uses[who]()
    return () => null
  })
  const page = mount(view, { global: { provide: { [pageKey]: new Page('', {}, view, 0, async () => {}) } } })
  const { send, smsId } = used
  await send()
  page.unmount()
  expect([shownToast.value, smsId.value || '']).toMatchObject([{ text: told }, ''])
})
