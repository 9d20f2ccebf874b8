import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent, ref } from 'vue'
import { practiceModes } from '@/api/practiceModes'
import { shownDialog } from '@/platform/dialogs'
import { Page, pageKey } from '@/platform/pages'
import type { Attempt } from './useAttempt'
import { useExamEnd } from './useExamEnd'

test('when the time is up, an exam is not handed in without its last answers', async () => {
  vi.useFakeTimers()
  const handIn = vi.fn<() => Promise<Response>>(async () => Response.json({ code: 200 }))
  vi.stubGlobal('fetch', handIn)
  const record = ref<{ id: string; createTime: string }>()
  const lost = new Error('lost')
  const sendPending = vi.fn<() => Promise<boolean>>(async () => true)
  sendPending.mockRejectedValueOnce(lost).mockRejectedValueOnce(lost).mockResolvedValueOnce(false)
  const view = defineComponent(() => {
    useExamEnd(practiceModes[3], 60, { record, sendPending, report: () => [] } as unknown as Attempt)
    return () => null
  })
  mount(view, { global: { provide: { [pageKey]: new Page('', {}, view, 0, async () => {}) } } })
  record.value = { id: '1', createTime: '2026-03-21T09:00:00' }
  await vi.advanceTimersByTimeAsync(5000)
  expect(handIn).not.toHaveBeenCalled()
  shownDialog.value!.answer(true)
  await vi.advanceTimersByTimeAsync(1)
  expect(handIn).toHaveBeenCalledOnce()
  expect(sendPending, 'once more, after an error on the way').toHaveBeenCalledTimes(4)
})
