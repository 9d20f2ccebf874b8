import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { Page, pageKey } from '@/platform/pages'
import { reportChange } from '@/utils/request'
import { onDataChange } from './onDataChange'

const pageOf = () => new Page('', {}, {}, 0, async () => {})

test('a page loads again after changes on others, also if its own last answer came later', async () => {
  const [page, above] = [pageOf(), pageOf()]
  const load = vi.fn<() => void>()
  const setup = () => (onDataChange(load), () => undefined)
  mount({ setup }, { global: { provide: { [pageKey]: page } } })
  reportChange(above)
  await nextTick()
  reportChange(page)
  await nextTick()
  expect(load, 'waits until the page is shown').not.toHaveBeenCalled()
  page.visible.value = true
  await nextTick()
  expect(load).toHaveBeenCalledOnce()
  reportChange(page)
  await nextTick()
  expect(load).toHaveBeenCalledOnce()
  reportChange(page, true)
  await nextTick()
  expect(load, 'after a refusal').toHaveBeenCalledTimes(2)
})
