import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { defineComponent, nextTick } from 'vue'
import { Page, pageKey } from '@/platform/pages'
import { filled, useForm } from './useForm'

test('marks the invalid field until the form changes again, and waits for pictures on their way', async () => {
  let made!: ReturnType<typeof useForm<{ name: string; note: string }>>
  const view = defineComponent(() => {
    made = useForm({ name: '', note: ' ' }, filled({ name: '请输入姓名！' }))
    return () => null
  })
  const page = new Page('', {}, view, 0, async () => {})
  mount(view, { global: { provide: { [pageKey]: page } } })
  const { form, bad, check } = made

  form.note = form.note.trim()
  expect(check()).toBe(false)
  await nextTick()
  expect(bad.value).toBe('name')
  form.name = '罗建国'
  await nextTick()
  expect([bad.value, check()]).toEqual([undefined, true])
  page.layer = document.createElement('main')
  page.layer.innerHTML = '<p class="unsent"></p>'
  expect(check()).toBe(false)
})
