import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { Page, pageKey } from '@/platform/pages'
import { setCenterPage } from '@/utils/authStorage'
import centreShell from './centreShell.vue'

test.each([
  ['the first tab', {}, null, '首页'],
  ['the tab in its address', { type: '课程' }, null, '课程'],
  ['"我的" when the personal centre asks for it', { type: '课程' }, 'center', '我的'],
] as const)('a centre opens %s and creates no other', (_, query, requested, shown) => {
  setCenterPage(requested)
  const created: string[] = []
  const tabs = ['首页', '课程', '我的'].map((name) => ({
    name,
    component: { setup: () => (created.push(name), () => h('p')) },
  }))
  const PageCur = ref<string>()
  const centre = mount(
    () => h(centreShell, { tabs, modelValue: PageCur.value, 'onUpdate:modelValue': (name) => (PageCur.value = name) }),
    { global: { provide: { [pageKey]: new Page('', query, centreShell, 0, async () => {}) } } },
  )
  expect([created, PageCur.value]).toEqual([[shown], shown])
  centre.unmount()
})
