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
import { outbox } from './outbox'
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
  ['older ones load, though the first page arrives before', page([3, 4], 'a'), [3, 4], page([4], 'b'), [3, 4], 'a'],
  ['the first message of a conversation', page([]), [1], page([]), [1], undefined],
  ['a first message that is missing among its answers', page([]), [1], page([2, 3]), [1, 2, 3], undefined],
])('%s', async (_, first, arriving, second, rows, next) => {
  const scope = effectScope()
  const list = scope.run(() => useMessages('C2Ca'))!
  await connect(first, arriving)
  await connect(second)
  expect(list.arrived.map(({ time }) => time)).toEqual(rows)
  expect(list.next).toBe(next)
  scope.stop()
})

test('what arrives while the newest messages load stays in its place, though they lack it', async () => {
  const scope = effectScope()
  const list = scope.run(() => useMessages('C2Ca'))!
  await connect(page([3, 5]), [4])
  expect(list.arrived.map(({ time }) => time)).toEqual([3, 4, 5])
  scope.stop()
})

test('a missed answer stands below its question, though both are of the same second', async () => {
  const scope = effectScope()
  const list = scope.run(() => useMessages('C2Ca'))!
  await connect(page([3]))
  await connect({ messages: [message(3), { ...message(3), ID: 'answer' }] })
  expect(list.arrived.map(({ ID }) => ID)).toEqual(['3', 'answer'])
  scope.stop()
})

test('a new conversation has nothing older, though its first answer was lost', async () => {
  chatReady.value = true
  history.mockRejectedValueOnce(new Error('lost'))
  const scope = effectScope()
  const list = scope.run(() => useMessages('C2Ca'))!
  await vi.waitFor(() => expect(list.next).toBe(''))
  publishMessages([message(1)])
  const loading = list.loadOlder()
  answer(page([1]))
  await loading
  expect(list.next).toBeUndefined()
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

test('a photo that has arrived is not offered again, though the phone reads it after the history', async () => {
  const scope = effectScope()
  scope.run(() => useMessages('C2Ca'))
  await connect(page([3]))
  outbox.push(...[3, 4].map((time) => ({ message: message(time), failed: true })))
  await nextTick()
  expect(outbox.map(({ message }) => message.time)).toEqual([4])
  scope.stop()
})
