import { expect, test, vi } from 'vitest'
import { shownToast } from '@/platform/dialogs'
import { once } from './once'

test('ignores a second tap while the action runs, and shows network errors', async () => {
  let lose = () => {}
  const action = vi.fn<() => Promise<void>>(() => new Promise((_, reject) => (lose = () => reject(new Error('lost')))))
  const { run, busy } = once(action)
  const first = run()
  await run()
  expect([action.mock.calls.length, busy.value]).toEqual([1, true])
  lose()
  await first
  expect([busy.value, shownToast.value?.text]).toEqual([false, '网络错误，请重试'])
  void run()
  expect(action).toHaveBeenCalledTimes(2)
  expect(shownToast.value, 'the next attempt hides the old error').toBeUndefined()
})
