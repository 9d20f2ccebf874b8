import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import type { NeedsVO } from '@/api/projectNeeds'
import { Page, pageKey } from '@/platform/pages'
import timeline from './timeline.vue'

test('whoever gets no log, which has the next step, can load it again', async () => {
  const lost = new TypeError('Failed to fetch')
  const log = [{ logType: 2, text: '', link: '《补充需求协议》' }]
  const call = vi.fn<() => Promise<Response>>(async () => Response.json({ code: 200, data: log }))
  vi.stubGlobal('fetch', call.mockRejectedValueOnce(lost))
  const page = new Page('', {}, timeline, 0, async () => {})
  const need = { id: '1', needsStatus: 3 } as NeedsVO
  const view = mount(timeline, { props: { need }, global: { provide: { [pageKey]: page } } })
  await flushPromises()
  await view.get('.empty-state .van-button').trigger('click')
  await flushPromises()
  expect(view.text()).toContain('《补充需求协议》')
})
