import TencentCloudChat from '@tencentcloud/chat'
import { beforeEach, expect, test, vi } from 'vitest'
import { openClient } from './tencent'
import type { ChatMessage } from './types'

/** Behaves as the SDK's documentation and a try without a connection tell. */
const handlers: Record<string, (event: { data?: unknown }) => void> = {}
const tell = (event: string, data?: unknown) => handlers[event]!({ data })
const sdk = {
  on: (event: string, handler: (event: { data?: unknown }) => void) => (handlers[event] = handler),
  setLogLevel() {},
  registerPlugin() {},
  isReady: () => true,
  login: vi.fn<() => Promise<unknown>>(),
  destroy: vi.fn<() => Promise<unknown>>(),
  createTextMessage: vi.fn<(made: object) => object>((made) => ({
    ...made,
    ID: 'theirs',
    flow: 'out',
    status: 'success',
  })),
  sendMessage: vi.fn<(message: object) => Promise<unknown>>(),
  resendMessage: vi.fn<(message: object) => Promise<unknown>>(async (message) => ({ data: { message } })),
  getMessageList: vi.fn<() => Promise<unknown>>(),
  callExperimentalAPI() {},
  getAllReceiveMessageOpt: vi.fn<() => Promise<unknown>>(async () => ({})),
}
const create = vi.spyOn(TencentCloudChat, 'create').mockReturnValue(sdk as never)

const { EVENT, TYPES } = TencentCloudChat
const emit = vi.fn<(event: string, data: unknown) => void>()
const open = () => openClient({ SDKAppID: 1, userID: '7', userSig: 's', address: '' }, emit)

beforeEach(() => {
  vi.useFakeTimers()
  for (const mock of [create, emit, sdk.login, sdk.destroy]) mock.mockClear()
  sdk.login.mockResolvedValue({})
  sdk.destroy.mockResolvedValue({})
})

test('the next sign-in waits until the last instance has gone, which takes long on a weak line', async () => {
  const first = open()
  await first.login()
  let go = () => {}
  sdk.destroy.mockReturnValueOnce(new Promise((resolve) => (go = () => resolve({}))))
  first.close()
  const second = open()
  const signedIn = second.login()
  await vi.advanceTimersByTimeAsync(300_000)
  expect(create).toHaveBeenCalledTimes(1)
  go()
  await signedIn
  expect(create).toHaveBeenCalledTimes(2)

  // It never says so as long as connections open, but nothing is answered.
  sdk.destroy.mockReturnValueOnce(new Promise(() => {}))
  second.close()
  const third = open()
  const signedInAgain = third.login()
  await vi.advanceTimersByTimeAsync(600_000)
  await signedInAgain
  expect(create).toHaveBeenCalledTimes(3)
  third.close()
})

test('a sign-in that fails, or ends later, is tried again until the client closes', async () => {
  sdk.login.mockRejectedValueOnce(new Error('2801'))
  const client = open()
  await expect(client.login()).rejects.toThrow('2801')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sdk.login).toHaveBeenCalledTimes(2)
  tell(EVENT.SDK_NOT_READY)
  expect(emit).toHaveBeenLastCalledWith('ready', false)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sdk.login).toHaveBeenCalledTimes(3)
  tell(EVENT.SDK_NOT_READY)
  client.close()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sdk.login).toHaveBeenCalledTimes(3)
})

test('a lost connection gets something to do, because the SDK would not try again by itself', async () => {
  const client = open()
  await client.login()
  tell(EVENT.NET_STATE_CHANGE, { state: TYPES.NET_STATE_DISCONNECTED })
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sdk.getAllReceiveMessageOpt).toHaveBeenCalledTimes(2)
  tell(EVENT.NET_STATE_CHANGE, { state: TYPES.NET_STATE_CONNECTED })
  await vi.advanceTimersByTimeAsync(10_000)
  client.close()
  // It still tells while it signs out.
  tell(EVENT.NET_STATE_CHANGE, { state: TYPES.NET_STATE_DISCONNECTED })
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sdk.getAllReceiveMessageOpt).toHaveBeenCalledTimes(2)
})

test('one’s own message keeps its ID: sent again, in the history, and when it is read', async () => {
  const client = open()
  await client.login()
  const message = { ID: 'ours', type: 'TIMTextElem', conversationID: 'C2C8', conversationType: 'C2C' } as ChatMessage
  sdk.sendMessage.mockRejectedValueOnce(new Error('lost'))
  await expect(client.send(message)).rejects.toThrow('lost')
  await expect(client.send(message)).resolves.toMatchObject({ ID: 'ours' })
  expect(sdk.createTextMessage).toHaveBeenCalledOnce()
  const [made] = sdk.resendMessage.mock.calls[0]!
  expect(made).toMatchObject({ to: '8', conversationType: 'C2C' })

  sdk.getMessageList.mockResolvedValue({
    data: {
      messageList: [
        { ...made, isRevoked: true },
        { ...made, status: 'fail' },
        made,
        { ...made, flow: 'in', from: '8', time: 1 },
        { ...made, flow: 'in', from: '8', time: 3, ID: 'sent again' },
      ],
      nextReqMessageID: 'n',
    },
  })
  const { messages, next } = await client.history('C2C8')
  expect([...messages.map(({ ID }) => ID), next]).toEqual(['ours', '8/ours', 'n'])
  expect(messages[1]!.time, 'above the answers to it').toBe(1)
  tell(EVENT.MESSAGE_READ_BY_PEER, [made])
  expect(emit).toHaveBeenLastCalledWith('read', ['ours'])
})

test('a chat that is opened again while its messages load shows them too', async () => {
  const client = open()
  await client.login()
  let asked = 0
  // Asked twice at a time, the SDK leaves out of the second answer what was in the first.
  sdk.getMessageList.mockImplementation(async () => {
    const messageList = asked++ ? [] : [{ ID: 'a', status: 'success' }]
    await Promise.resolve()
    asked--
    return { data: { messageList } }
  })
  const [first, second] = await Promise.all([client.history('C2C8'), client.history('C2C8')])
  expect(first.messages).toHaveLength(1)
  expect(second).toEqual(first)
})

test('after a lost connection, messages are asked for anew, but only once the last answer is there', async () => {
  const client = open()
  await client.login()
  let fail = () => {}
  sdk.getMessageList
    .mockReset()
    .mockReturnValueOnce(new Promise((_, reject) => (fail = () => reject(new Error('late')))))
  client.history('C2C8', 'older').catch(() => {})
  await vi.advanceTimersByTimeAsync(0)
  tell(EVENT.NET_STATE_CHANGE, { state: TYPES.NET_STATE_CONNECTED })
  sdk.getMessageList.mockResolvedValue({ data: { messageList: [{ ID: 'a', status: 'success' }] } })
  const anew = client.history('C2C8')
  await vi.advanceTimersByTimeAsync(0)
  expect(sdk.getMessageList).toHaveBeenCalledOnce()
  fail()
  expect((await anew).messages).toHaveLength(1)
})

test('what is on its way when the client closes has failed, though the SDK never says so', async () => {
  const client = open()
  await client.login()
  sdk.sendMessage.mockReturnValueOnce(new Promise(() => {}))
  const sent = client.send({
    ID: 'a',
    type: 'TIMTextElem',
    conversationID: 'C2C8',
    conversationType: 'C2C',
  } as ChatMessage)
  client.close()
  await expect(sent).rejects.toThrow('closed')
})
