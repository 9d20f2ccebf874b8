import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/api/global'
import { LoginRegister } from '@/api/loginRegister'
import { path } from '@/api/path'
import { $base } from '@/config/base'
import { shownDialog, shownToast } from '@/platform/dialogs'
import type { Page } from '@/platform/pages'
import { stack } from '@/platform/pages/stack'
import { getToken, setRefreshToken, setRenewedAt, setToken } from '@/utils/authStorage'
import { $http, bearerFor, keepSession, lastChange, loadingShown, outcomeOf, quietly, toastNetworkError } from '.'

const call = vi.fn<(url: string, sent: RequestInit) => Promise<Response>>()
vi.stubGlobal('fetch', call)
beforeEach(() => void (shownToast.value = undefined))
afterEach(() => setToken(''))

const anywhere = path('/api/anywhere')
const comes = (status: number, body: unknown) =>
  call.mockResolvedValueOnce(new Response(typeof body === 'string' ? body : JSON.stringify(body), { status }))

const told = { msg: '原因', info: '更好的说明' }
test.each([
  ['a success', 200, { code: 200, data: 1 }, 'answer'],
  ['a success under another code', 200, { code: 0, success: true }, 'answer'],
  ['an error, with its more detailed message', 200, { code: 400, ...told }, 'answer', '更好的说明'],
  ['an error without message', 200, { code: 400 }, 'answer'],
  ['a code that pages handle', 200, { code: 1001, ...told }, 'answer'],
  ['1004 as a number', 200, { code: 1004, ...told }, '【request】更好的说明'],
  ['1004 as a text', 200, { code: '1004', msg: '原因' }, '【request】原因'],
  ['no provider yet', 200, { code: 41001, msg: '原因' }, 'answer', '原因'],
  ['no provider yet, under an error status', 400, { code: 41001, msg: '原因' }, 'answer'],
  ['no payment password, under an error status', 400, { code: 40032, msg: '原因' }, 'answer'],
  ['an error with an HTTP error status', 500, { code: 500, msg: '原因' }, 'answer', '原因'],
  ['a gateway error with a message', 503, { code: 503, msg: '原因' }, 'nothing', '原因'],
  ['an error status with a page', 502, '<h1>Bad Gateway</h1>', 'nothing', '系统错误！'],
  ['a success status with a page', 200, '<form>WiFi</form>', 'nothing', '系统错误！'],
])('%s', async (_, status, body, outcome, toast?: string) => {
  comes(status, body)
  const result = await $http.get(anywhere).catch((error: Error) => error.message)
  expect(result).toEqual(outcome === 'answer' ? body : outcome === 'nothing' ? undefined : outcome)
  expect(shownToast.value?.text).toBe(toast)
  expect(loadingShown.value).toBe(false)
})

test('a file that is too large for the gateway is refused, and the user reads why', async () => {
  comes(413, '<h1>413 Request Entity Too Large</h1>')
  const { isDone } = await outcomeOf($http.post(anywhere))
  expect([isDone, shownToast.value?.text]).toEqual([false, '文件太大，没有传上去'])
})

test('isPrompt: false hides the error message', async () => {
  comes(200, { code: 400, msg: '原因' })
  await $http.post(anywhere, {}, { isPrompt: false })
  expect(shownToast.value).toBeUndefined()
})

test.each([
  ['query', { code: 200 }, {}, undefined],
  ['post', { code: 200 }, { reports: false }, undefined],
  ['post', { code: 401 }, {}, undefined],
  ['post', { code: 400 }, {}, { refused: true }],
  ['post', { code: 200 }, {}, { refused: false }],
] as const)('%s with the answer %j and %j makes pages load again: %j', async (send, body, options, change) => {
  const page = {} as Page
  stack.value = [page]
  const before = { refused: false }
  lastChange.value = before
  comes(200, body)
  await $http[send](anywhere, {}, options)
  expect(lastChange.value).toEqual(change ? { page, ...change } : before)
  stack.value = []
  shownDialog.value?.answer(false)
  await vi.waitFor(() => expect(shownDialog.value).toBeUndefined())
})

test('background requests show no errors', async () => {
  comes(504, '')
  await $http.get(anywhere, {}, quietly)
  expect(shownToast.value).toBeUndefined()
})

test.each([
  ['no answer', new TypeError('Failed to fetch'), '网络错误，请重试'],
  ['an error with its own message', { code: 1004, msg: '原因' }, undefined],
])('toastNetworkError after %s', async (_, outcome, told) => {
  if (outcome instanceof Error) call.mockRejectedValueOnce(outcome)
  else comes(200, outcome)
  await $http.get(anywhere).catch(toastNetworkError)
  expect(shownToast.value?.text).toBe(told)
})

test('rejects without a response, and ends the loading state', async () => {
  call.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await expect($http.get(anywhere)).rejects.toThrow('Failed to fetch')
  expect([loadingShown.value, shownToast.value]).toEqual([false, undefined])
})

test.each([
  ['old', '登录失效，请重新登录！'],
  ['', '请先登录'],
])('opens one dialog per expired session: with the token "%s" it says "%s"', async (token, text) => {
  setToken(token)
  for (const status of [200, 401]) {
    const late = Promise.withResolvers<Response>()
    call.mockReturnValueOnce(late.promise)
    const sentBefore = $http.get(anywhere)
    comes(status, status === 200 ? { code: 401 } : 'Unauthorized')
    await $http.get(anywhere)
    await vi.waitFor(() => expect(shownDialog.value?.text).toBe(text))
    shownDialog.value!.answer(false)
    await vi.waitFor(() => expect(shownDialog.value).toBeUndefined())
    late.resolve(Response.json({ code: 401 }))
    await sentBefore
    expect(shownDialog.value).toBeUndefined()
  }
})

test.each([
  [{ code: 400, msg: '原因' }, {}, '原因'],
  ['Unauthorized', { hideAuth: true }, '系统错误！'],
])("HTTP 401 with %j and %j doesn't mean an expired session", async (body, options, toast) => {
  comes(401, body)
  await $http.get(anywhere, {}, options)
  expect([shownToast.value?.text, shownDialog.value]).toEqual([toast, undefined])
})

test('renews an expired session once, and repeats the requests that found it expired', async () => {
  setRefreshToken('r')
  const renew = vi.fn<() => Promise<string>>(async () => {
    setToken(`new ${renew.mock.calls.length}`)
    return getToken()
  })
  setToken('old')
  const noLine = new TypeError('Failed to fetch')
  await expect(keepSession(renew.mockRejectedValueOnce(noLine))).rejects.toBe(noLine)
  comes(200, { code: 401 })
  renew.mockRejectedValueOnce(noLine)
  await expect($http.get(anywhere), 'the session may be valid').rejects.toBe(noLine)

  comes(200, { code: 401 })
  comes(401, 'Unauthorized')
  for (let time = 0; time < 2; time++) comes(200, { code: 200 })
  const answers = await Promise.all([$http.get(anywhere), $http.post(anywhere, { a: 1 })])
  expect(answers).toEqual([{ code: 200 }, { code: 200 }])
  expect(renew).toHaveBeenCalledTimes(3)
  expect(call.mock.lastCall![1]).toMatchObject({ headers: { 'Blade-Auth': 'Bearer new 3' }, body: '{"a":1}' })
  expect(shownDialog.value).toBeUndefined()

  const late = Promise.withResolvers<Response>()
  call.mockReturnValueOnce(late.promise)
  const answer = $http.get(anywhere)
  setToken('another person')
  late.resolve(Response.json({ code: 400 }))
  await answer
  expect(renew, 'nobody repeats what somebody else has sent').toHaveBeenCalledTimes(3)
})

test('a token that a renewal only makes last longer is renewed each time', async () => {
  setRefreshToken('r')
  setToken('same')
  const renew = vi.fn<() => Promise<string>>(async () => 'same')
  await keepSession(renew)
  comes(200, { code: 401 })
  comes(200, { code: 200 })
  await $http.get(anywhere)
  expect(renew).toHaveBeenCalledTimes(2)
})

test('the service can refuse a renewal without a message', async () => {
  comes(401, 'Unauthorized')
  expect(await $http.query(LoginRegister.oauthToken)).toEqual({ code: 401 })
})

test("a user's own record is found although the service saw a visitor while the session was being renewed", async () => {
  setRefreshToken('r')
  setToken('overnight')
  const renewed = Promise.withResolvers<string>()
  void keepSession(() => renewed.promise)
  // Some changes are sent by GET: the service may have made them.
  comes(502, { error: 'Bad Gateway' })
  comes(200, { code: 500 })
  expect([await $http.get(anywhere), await $http.get(anywhere)]).toEqual([undefined, { code: 500 }])
  const hidden = { code: 400, msg: '没有找到' }
  comes(200, hidden)
  comes(200, hidden)
  comes(200, { code: 200 })
  expect(await $http.post(anywhere), 'is not sent twice').toEqual(hidden)
  shownToast.value = undefined
  const answer = $http.get(anywhere)
  setToken('new')
  setRenewedAt(Date.now())
  renewed.resolve('new')
  expect(await answer).toEqual({ code: 200 })
  expect(shownToast.value).toBeUndefined()
  comes(200, hidden)
  expect(await $http.get(anywhere), 'with the new session').toEqual(hidden)
})

test('sends the token unless hideAuth is set', async () => {
  const sentHeaders = async (options?: object) => {
    comes(200, { code: 200 })
    await $http.post(anywhere, { a: 1, none: undefined }, options)
    return call.mock.lastCall![1]
  }
  expect((await sentHeaders()).headers).not.toHaveProperty('Blade-Auth')
  setToken('abc')
  expect(await sentHeaders()).toMatchObject({ headers: { 'Blade-Auth': 'Bearer abc' }, body: '{"a":1}' })
  const form = await sentHeaders({ hideAuth: true, urlencoded: true })
  expect(form.headers).not.toHaveProperty('Blade-Auth')
  expect(form).toMatchObject({ headers: { Authorization: expect.stringMatching(/^Basic /) }, body: 'a=1' })
})

test.each([
  ['/api/files/a.pdf', true],
  ['/api/files/%E6%8A%A5%E4%BB%B7.pdf?version=2', true],
  ['/api/files', false],
  ['/api/user-api/auth/oauth/cancellation', false],
  ['/api/files/../user-api/auth/oauth/cancellation', false],
  ['/api/files/..;/user-api/auth/oauth/cancellation', false],
  ['/api/files/%252e%252e/user-api/auth/oauth/cancellation', false],
  ['https://documents.example/a.pdf', true],
  ['https://elsewhere.example/a.pdf', false],
  ['https://elsewhere.example/documents.example/a.pdf', false],
  ['https://documents.example@elsewhere.example/a.pdf', false],
  ['//elsewhere.example/a.pdf', false],
])('a document at %s gets the token: %s', (url, given) => {
  $base.documentHosts = ['documents.example']
  setToken('abc')
  expect(bearerFor(url)).toEqual(given ? { 'Blade-Auth': 'Bearer abc' } : {})
})

test('uploads with additional fields, and without token to the object storage', async () => {
  setToken('abc')
  const sent = vi.fn<(form: object) => void>()
  class Connection {
    upload = {}
    status = 200
    response = new Blob(['{"code":200,"data":{"link":"/a.png"}}'])
    onload = () => {}
    open() {}
    setRequestHeader = (name: string) => sent({ name })
    send(form: FormData) {
      sent(Object.fromEntries(form))
      this.onload()
    }
  }
  vi.stubGlobal('XMLHttpRequest', Connection)
  const files = [new File(['a'], 'a.png')]
  const answer = await $http.urlFileUpload($api.putFile, { files, fields: { user: 'test' } })
  expect(answer?.data.link).toBe('/a.png')
  expect(sent.mock.calls).toEqual([[{ user: 'test', file: files[0] }]])
})
