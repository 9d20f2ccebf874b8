import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { TIMApi } from '@/api/messaging'
import { publishMessages, type ChatMessage } from '@/platform/messaging'
import { getTokenStorage, setTokenStorage } from '@/utils/chat/TIMTokenStorage'
import { $http } from '@/utils/request'
import { send, type onSent } from './outbox'
import { useCustomerService } from './useCustomerService'

const { readers } = vi.hoisted(() => ({ readers: [] as Parameters<typeof onSent>[0][] }))
vi.mock('./outbox', () => ({ send: vi.fn<typeof send>(), onSent: (reader: never) => readers.push(reader) }))

const silence = 60_000
const robot = (manualCustomerService: boolean) => ({
  code: 200,
  data: { code: 200, data: { payload: { directives: [{ payload: { dialog: { manualCustomerService } } }] } } },
})
const systemLine = (group: string, extension: object, description = '') =>
  ({
    conversationID: `GROUP${group}`,
    type: 'TIMCustomElem',
    payload: { data: 'send_system_info', description, extension: JSON.stringify(extension) },
  }) as ChatMessage
async function write(group: string, text: string) {
  readers[0]!({ conversationID: `GROUP${group}`, type: 'TIMTextElem', payload: { text } } as ChatMessage)
  await vi.advanceTimersByTimeAsync(0)
}
const removals = () =>
  vi.mocked($http.post).mock.calls.flatMap(([url, sent]) => (url === TIMApi.deleteGroupMember ? [sent] : []))
const ended = () => vi.mocked(send).mock.calls.map(([conversation]) => conversation)

beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(send).mockReset()
  vi.spyOn($http, 'query').mockReset().mockResolvedValue(robot(true))
  vi.spyOn($http, 'post').mockReset().mockResolvedValue(undefined)
  setTokenStorage({
    userInfo: { userID: '7', timeoutPeriod: silence, alias: null, serviceId: null, token: null, phone: null },
  })
})

test('the robot gets the texts until it hands over; then the service ends some time after the last text', async () => {
  useCustomerService('GROUPa', ref([systemLine('a', { serviceId: 'he' })]))
  vi.mocked($http.query).mockResolvedValueOnce(robot(false)).mockResolvedValueOnce(robot(false))
  for (const text of ['一', '二', '三']) await write('a', text)
  vi.advanceTimersByTime(silence - 1)
  await write('a', '四')
  expect($http.query).toHaveBeenCalledTimes(3)
  vi.advanceTimersByTime(silence - 1)
  expect(ended()).toEqual([])
  vi.advanceTimersByTime(1)
  expect(ended()).toEqual(['GROUPa'])
  expect(removals()).toEqual([{ groupId: 'a', memberToDelAccount: ['he'] }])
})

test('each group has its own service', async () => {
  useCustomerService('GROUPb', ref([systemLine('b', { serviceId: 'he' }), systemLine('b', { serviceId: 'lu' })]))
  await write('b', '人工')
  useCustomerService('GROUPc', ref([systemLine('c', { serviceId: 'wu' })]))
  expect(getTokenStorage()?.userInfo.groupId).toBe('c')
  publishMessages([systemLine('c', { isServer: false }, 'endservice')])
  vi.advanceTimersByTime(silence)
  expect(removals()).toEqual([{ groupId: 'b', memberToDelAccount: ['lu'] }])
})

test('when the staff end the service, the timer stops and the robot gets the texts again', async () => {
  useCustomerService('GROUPd', ref([]))
  await write('d', '人工')
  publishMessages([systemLine('d', { isServer: false }, 'endservice')])
  vi.advanceTimersByTime(silence)
  expect(ended()).toEqual([])
  await write('d', '发票')
  expect($http.query).toHaveBeenCalledTimes(2)
})

test('after another user signs in, the timer does nothing', async () => {
  useCustomerService('GROUPe', ref([]))
  await write('e', '人工')
  setTokenStorage({ userInfo: { ...getTokenStorage()!.userInfo, userID: '8' } })
  vi.advanceTimersByTime(silence)
  expect(ended()).toEqual([])
})
