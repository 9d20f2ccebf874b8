import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { pageKey } from '@/platform/pages'
import { setCenterPage } from '@/utils/authStorage'
import centreShell from './centreShell.vue'

test.each([
  ['its first tab', {}, null, '首页'],
  ['the tab of its address', { type: '课程' }, null, '课程'],
  ['"我的", where it was sent from there', { type: '课程' }, 'center', '我的'],
] as const)('a centre opens at %s, and asks for no other', (_, query, wish, shown) => {
  setCenterPage(wish)
  const made: string[] = []
  const tabs = ['首页', '课程', '我的'].map((name) => ({
    name,
    component: { setup: () => (made.push(name), () => h('p')) },
  }))
  const PageCur = ref<string>()
  const centre = mount(
    () => h(centreShell, { tabs, modelValue: PageCur.value, 'onUpdate:modelValue': (name) => (PageCur.value = name) }),
    { global: { provide: { [pageKey]: { query, scrollTo: () => {} } } } },
  )
  expect([made, PageCur.value]).toEqual([[shown], shown])
  centre.unmount()
})
