import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import budgetText from './budgetText.vue'

test.each([
  [386000, false, '￥386000'],
  ['6500', false, '￥6500'],
  [0, true, '￥0'],
  [0, false, '面议'],
  ['', true, '面议'],
  [null, true, '面议'],
  [undefined, true, '面议'],
  [-1, true, '面议'],
])('a budget of %j with `zero` %s is shown as %s', (amount, zero, text) =>
  expect(mount(budgetText, { props: { amount, zero } }).text()).toBe(text),
)
