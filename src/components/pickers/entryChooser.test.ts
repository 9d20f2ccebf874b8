import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { Page, pageKey } from '@/platform/pages'
import entryChooser from './entryChooser.vue'

test('a choice that is already over the limit can only be reduced', async () => {
  const children = ['一', '二', '三', '四'].map((dictValue, i) => ({ dictKey: String(i), dictValue }))
  const groups = async () => ({ code: 200, data: [{ dictKey: '', dictValue: '全部', children }] })
  const chooser = mount(entryChooser, {
    props: { title: '', groups, keys: ['0', '1', '2'], max: 2, unit: '个', field: 'keys', nameField: 'names' },
    global: { provide: { [pageKey]: new Page('', {}, entryChooser, 0, async () => {}) } },
  })
  await flushPromises()
  const chosen = () => chooser.findAll('.entry-pages [aria-pressed="true"]').map((entry) => entry.text())
  const tap = (i: number) => chooser.findAll('.entry-pages button')[i]!.trigger('click')
  await tap(3)
  expect(chosen()).toEqual(['一', '二', '三'])
  await tap(0)
  expect(chosen()).toEqual(['二', '三'])
  chooser.unmount()
})
