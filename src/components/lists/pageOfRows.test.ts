import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { h, nextTick } from 'vue'
import { Page, pageKey } from '@/platform/pages'
import pageOfRows from './pageOfRows.vue'

test('a row that is listed twice stays twice when a new one comes', async () => {
  const rowsOf = (ids: string) => [...ids].map((id) => ({ id }))
  const list = mount(pageOfRows, {
    props: {
      rows: rowsOf('abac'),
      firstIndex: 0,
      render: ({ row }) => h('p', (row as { id: string }).id),
    },
    global: { provide: { [pageKey]: new Page('', {}, {}, 0, async () => {}) } },
  })
  await list.setProps({ rows: rowsOf('naba') })
  await nextTick()
  expect(list.text()).toBe('naba')
})
