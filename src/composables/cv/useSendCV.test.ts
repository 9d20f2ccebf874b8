import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { shownDialog, shownToast } from '@/platform/dialogs'
import { Page, pageKey } from '@/platform/pages'
import { setToken } from '@/utils/authStorage'
import { useSendCV } from './useSendCV'

test('when only the copy of the CV got lost, nobody reads that it may have been sent', async () => {
  setToken('abc')
  const file = { id: '1', username: '吴小梅', intentionVO: { id: '2' } }
  let isLost = true
  vi.stubGlobal('fetch', async (url: string) => {
    if (isLost && url.includes('deliver')) throw new TypeError('Failed to fetch')
    return Response.json({ code: 200, data: url.includes('detail') ? file : [] })
  })
  let sendCV: () => unknown
  const view = defineComponent(() => {
    ;({ sendCV } = useSendCV('3'))
    return () => null
  })
  mount(view, { global: { provide: { [pageKey]: new Page('', {}, view, 0, async () => {}) } } })
  await sendCV!()
  expect(shownToast.value?.text).toBe('网络错误，请重试')
  isLost = false
  await sendCV!()
  expect([shownToast.value?.text, shownDialog.value]).toEqual(['简历已投递，请耐心等候回复哦~', undefined])
})
