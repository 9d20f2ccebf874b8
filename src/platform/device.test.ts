import { beforeEach, expect, test, vi } from 'vitest'
import { dial } from './device'
import { shownToast } from './dialogs'

const assign = vi.spyOn(location, 'assign').mockReturnValue()
beforeEach(() => {
  assign.mockClear()
  shownToast.value = undefined
})

test.each([
  ['0851-8850 1200', 'tel:0851-88501200'],
  ['+86 138 0013 8000', 'tel:+8613800138000'],
  ['（０８５１）88501200', 'tel:085188501200'],
  ['0851-88501200转801', 'tel:0851-88501200'],
  ['王工 13800138000、13900139000', 'tel:13800138000'],
  ['0851—88501200 13800138000', 'tel:085188501200'],
  ['24小时：400-820-8820', 'tel:400-820-8820'],
])('%s is dialled', (number, address) => {
  dial(number)
  expect(assign).toHaveBeenCalledExactlyOnceWith(address)
})

test.each(['**21*17000006666#', '＊＊21＊17000006666＃', '138****8000', '暂无'])('%s is no number to dial', (text) => {
  dial(text)
  expect(assign).not.toHaveBeenCalled()
  expect(shownToast.value?.text).toBe('这个号码不能拨打')
})
