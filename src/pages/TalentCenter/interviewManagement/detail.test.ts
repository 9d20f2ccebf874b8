import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { shownToast } from '@/platform/dialogs'
import { Page, pageKey } from '@/platform/pages'
import detail from './detail.vue'

test('who has accepted an interview is not told to try again, since "已面试" stands there now', async () => {
  vi.useFakeTimers()
  const logVOS = [{ status: 1 }]
  vi.stubGlobal('fetch', async (_: string, { method }: RequestInit) => {
    if (method === 'GET') {
      // The line that has lost the answer is slow, too.
      if (logVOS.length > 1) await new Promise((passed) => setTimeout(passed, 20_000))
      return Response.json({ code: 200, data: { logVOS } })
    }
    logVOS.unshift({ status: 2 })
    throw new TypeError('Failed to fetch')
  })
  const page = new Page('', { id: '1', type: 'user' }, detail, 0, async () => {})
  const view = mount(detail, { global: { provide: { [pageKey]: page } } })
  await flushPromises()
  await view.get('.van-button--primary').trigger('click')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(view.get('.van-button--primary').text()).toBe('已面试')
  expect(shownToast.value).toBeUndefined()
})
