import { expect, test, vi } from 'vitest'
import { shownToast } from '@/platform/dialogs'
import { once } from './once'

test('a second tap while the action runs does nothing; an answer that never came is told, and frees the button', async () => {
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
  expect(shownToast.value, 'the next try is not told to have failed').toBeUndefined()
})
