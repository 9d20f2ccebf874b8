import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { shownDialog } from '@/platform/dialogs'
import { Page, pageKey } from '@/platform/pages'
import { setToken } from '@/utils/authStorage'
import orderList from './orderList.vue'

test.each([
  ['an older order for something that is bought since', 'a', '这笔订单里有已经买过的内容。还要付款吗？'],
  ['another order', 'c', undefined],
  ['an order, when the paid ones cannot be loaded', 'lost', undefined],
])('%s', async (_, id, question) => {
  const orders = [
    { orderNo: '1', orderStatus: 0, detail: `[{"id":"${id}"}]` },
    { orderNo: '2', orderStatus: 2, detail: '[{"id":"a"},{"id":"b"}]' },
  ]
  setToken('a')
  vi.stubGlobal('fetch', async (url: string) => {
    if (id === 'lost' && url.includes('orderStatus=2')) throw new Error('no connection')
    // A service may list all orders, whatever it is asked for.
    return Response.json({ code: 200, data: { total: 0, records: orders } })
  })
  const list = mount(orderList, {
    props: { kind: 'course' },
    global: { provide: { [pageKey]: new Page('', {}, {}, 0, async () => {}) } },
  })
  await flushPromises()
  await list.get('.first').trigger('click')
  await vi.waitFor(() => expect(shownDialog.value?.text ?? list.find('.order-sum').exists()).toBe(question ?? true))
  shownDialog.value?.answer(false)
  await flushPromises()
  expect(list.find('.order-sum').exists()).toBe(!question)
})
