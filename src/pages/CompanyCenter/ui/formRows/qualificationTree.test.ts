import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import qualificationTree from './qualificationTree.vue'

test('a heading is not a choice, even without qualifications below it', async () => {
  const entries = [
    { dictKey: '1', dictValue: '专业承包资质', children: [{ dictKey: '11', dictValue: '特种工程' }] },
    { dictKey: '2', dictValue: '其他资质' },
  ]
  const tree = mount(qualificationTree, { props: { entries, modelValue: [] } })
  const tap = (name: string) =>
    tree
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
  await tap('其他资质')
  await tap('专业承包资质')
  await tap('特种工程')
  expect(tree.emitted('update:modelValue')).toEqual([[[[0, 0]]]])
})
