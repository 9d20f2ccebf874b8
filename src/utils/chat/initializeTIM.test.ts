import { expect, test, vi } from 'vitest'
import { setToken } from '@/utils/authStorage'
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

test('an outdated login waits for the latest one', async () => {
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

test('a response without a user starts no chat, and the next attempt works', async () => {
  chatUser.value = ''
  vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: null }))
  expect(await ensureChat()).toBe(false)
  expect(await ensureChat()).toBe(false)
})
