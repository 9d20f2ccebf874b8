import { expect, test, vi } from 'vitest'
import { setToken } from './authStorage'
import { ensureChat, initTIMApp } from './initializeTIM'

const { chatUser } = vi.hoisted(() => ({ chatUser: { value: '' } }))
vi.mock('@/platform/messaging', () => ({
  chatUser,
  onChat: () => {},
  leaveChat: () => {},
  async enterChat({ userID }: { userID: string }) {
    await new Promise((resolve) => setTimeout(resolve, 10))
    chatUser.value = userID
  },
}))

test('a start-up that was overtaken waits for the one that counts', async () => {
  const answers: (() => void)[] = []
  const answer = () => Response.json({ code: 200, data: { userId: '1', userSig: 's' } })
  vi.stubGlobal('fetch', () => new Promise((resolve) => answers.push(() => resolve(answer()))))
  setToken('abc')

  const there = ensureChat()
  void initTIMApp()
  await vi.waitUntil(() => answers.length === 2)
  for (const come of answers.reverse()) come()
  expect(await there).toBe(true)
})
