import { expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import {
  chatReady,
  onChat,
  publishMessages,
  type ChatClient,
  type ChatMessage,
  type History,
} from '@/platform/messaging'
import { useMessages } from './useMessages'

let answer: (page: History) => void
const history = vi.fn<ChatClient['history']>(() => new Promise((resolve) => (answer = resolve)))
vi.mock('@/platform/messaging', async (original) => ({ ...(await original<object>()), chat: () => ({ history }) }))

/** Uses the time as the id. */
const message = (time: number) => ({ ID: `${time}`, time, conversationID: 'C2Ca' }) as ChatMessage
const page = (times: number[], next?: string): History => ({ messages: times.map(message), next })

async function connect(answered: History, arriving: number[] = []) {
  chatReady.value = false
  await nextTick()
  chatReady.value = true
  await nextTick()
  publishMessages(arriving.map(message))
  answer(answered)
  await nextTick()
}

test.each<[string, History, number[], History, number[], string?]>([
  ['missed messages are added', page([3, 4], 'a'), [], page([4, 5], 'b'), [3, 4, 5], 'a'],
  ['rows before a gap are removed', page([3, 4], 'a'), [], page([8, 9], 'b'), [8, 9], 'b'],
  [
    'a message that arrives before the first page stays at the end',
    page([3, 4], 'a'),
    [4],
    page([3, 4], 'a'),
    [3, 4],
    'a',
  ],
  ['a message that is not on the page yet stays, too', page([3], 'a'), [4], page([3], 'a'), [3, 4], 'a'],
  ['the first message of a conversation', page([]), [1], page([]), [1], undefined],
])('%s', async (_, first, arriving, second, rows, next) => {
  const scope = effectScope()
  const list = scope.run(() => useMessages('C2Ca'))!
  await connect(first, arriving)
  await connect(second)
  expect(list.arrived.map(({ time }) => time)).toEqual(rows)
  expect(list.next).toBe(next)
  scope.stop()
})

test('listeners also get messages that were missed while offline', async () => {
  const listener = vi.fn<(messages: ChatMessage[]) => void>()
  const scope = effectScope()
  scope.run(() => {
    useMessages('C2Ca')
    onChat('messages', listener)
  })
  await connect(page([3, 4]))
  expect(listener).not.toHaveBeenCalledWith([message(4)])
  await connect(page([3, 4, 5]))
  expect(listener).toHaveBeenLastCalledWith([message(5)])
  scope.stop()
})
