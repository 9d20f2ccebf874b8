import { once } from 'node:events'
// @vitest-environment node
import { createServer, type IncomingHttpHeaders, type Server, type ServerResponse } from 'node:http'
import { BlockList, connect, type AddressInfo } from 'node:net'
import { afterAll, expect, test, vi } from 'vitest'
import { WebSocket, WebSocketServer } from 'ws'

const listening = async (server: Server) => {
  await new Promise<void>((ready) => server.listen(0, ready))
  return (server.address() as AddressInfo).port
}

const answers: Record<string, (response: ServerResponse) => unknown> = {
  '/gate/api/within': (response) => response.writeHead(302, { location: '/gate/api/here' }).end(),
  '/gate/api/whole': (response) => response.writeHead(302, { location: `${address}/gate/api/here` }).end(),
  '/gate/api/beside': (response) => response.writeHead(302, { location: '/login' }).end(),
  // Browsers take the last kind that is named.
  '/gate/api/kinds': (response) => response.writeHead(200, { 'content-type': 'application/json,text/html' }).end(),
  '/gate/api/page': (response) => response.writeHead(200, { 'content-type': 'text/html' }).end(),
  '/gate/api/unnamed': (response) => response.end('<script>'),
  '/gate/api/drawing': (response) =>
    response
      .writeHead(200, { 'content-type': 'image/svg+xml', 'content-disposition': 'inline; filename="a;b.svg"' })
      .end(),
  '/gate/api/photo': (response) => response.writeHead(200, { 'content-type': 'image/png' }).end(),
  '/gate/api/made': (response) => response.writeHead(201, { location: storage }).end('made'),
  '/gate/api/half': (response) => response.write('{"code":', () => setTimeout(() => response.destroy(), 50)),
}
const real = createServer((request, response) => {
  const answer = answers[request.url!]
  if (answer) return answer(response)
  const place = new URL(request.url!, address).searchParams.get('to')
  if (place) return response.writeHead(302, { location: place }).end()
  response.writeHead(206, { 'content-type': 'video/mp4', 'content-range': 'bytes 0-3/9', 'set-cookie': ['a=1', 'b=2'] })
  const { host, range, 'x-forwarded-for': senders } = request.headers
  response.write(`${request.method} ${request.url} ${host} ${range} ${senders} `)
  request.pipe(response)
})
const address = `http://localhost:${await listening(real)}`
/** Another host, with the service's files. */
const files = createServer((request, response) => {
  if (request.url === '/signed') return response.writeHead(302, { location: '/film' }).end()
  if (request.url === '/back') return response.writeHead(302, { location: publicAddress }).end()
  response.writeHead(206, { 'content-type': 'video/mp4', 'content-range': 'bytes 0-3/9', 'set-cookie': 'a=1' })
  if (request.url === '/half') return response.write('half', () => setTimeout(() => response.socket?.resetAndDestroy()))
  response.end(JSON.stringify([request.method, request.url, Object.keys(request.headers)]))
})
const publicAddress = 'https://app.example.com/api/film'
const storage = `http://localhost:${await listening(files)}`
const sockets = new WebSocketServer({ noServer: true })
const left: unknown[] = []
const handshakes: IncomingHttpHeaders[] = []
real.on('upgrade', (request, line, head) => {
  line.on('end', () => left.push(request.url))
  handshakes.push(request.headers)
  if (request.url === '/gate/chat')
    return sockets.handleUpgrade(request, line, head, (socket) =>
      socket.on('message', (said) => socket.send(`heard ${said}`)),
    )
  line.resume()
  if (request.url !== '/gate/api/slow') line.write('HTTP/1.1 403 Forbidden\r\ncontent-length: 9\r\n\r\n')
})

vi.stubEnv('SERVICE', `${address}/gate/`)
const { app, serveSockets } = await import('./remote.ts')
const site = createServer()
serveSockets(site)
const port = await listening(site)
afterAll(() => [real, files, site].forEach((server) => server.close()))

const ask = (path: string, options?: RequestInit) =>
  app.request(path, options, { incoming: { socket: { remoteAddress: '10.0.0.9' } } })

test('a question and its answer arrive whole', async () => {
  const answer = await ask('/api/film?name=%E5%A1%94', {
    method: 'PUT',
    body: 'sent',
    headers: { range: 'bytes=0-3', host: 'site', 'x-forwarded-for': 'made up' },
  })
  expect(answer.status).toBe(206)
  expect(answer.headers.get('content-range')).toBe('bytes 0-3/9')
  expect(answer.headers.get('set-cookie')).toBe('a=1, b=2')
  expect(await answer.text()).toBe(
    `PUT /gate/api/film?name=%E5%A1%94 ${new URL(address).host} bytes=0-3 made up, 10.0.0.9 sent`,
  )
})

test('no spelling of "up" leads out of the calls', async () => {
  const dots = ['.', '%2e', '%252E', '%c0%ae', '%EF%BC%8E', '%C2%B7', '%u002e']
  const ends = ['', ';', ';x=1', '%3b', '%00', '%20', '%09', '%23', '%23/', '%3F', '.']
  const slashes = ['/', '//', '\\\\', '%2f', '%5C', '%252f', '%c0%af', '%EF%BC%8F']
  const ups = dots.flatMap((one) => dots.flatMap((two) => ends.map((end) => one + two + end)))
  ups.push('a%E2%95%B1..', '+..')
  const paths = ups.flatMap((up) => slashes.map((slash) => `/api/${up}${slash}admin`))
  const answers = await Promise.all(paths.map(async (path) => [path, (await ask(path)).status]))
  expect(answers.filter(([, status]) => status !== 404)).toEqual([])
}, 20_000)

test.each([
  ['within', '/api/here'],
  ['whole', '/api/here'],
  ['beside', `${address}/login`],
])('who is sent on %s the service gets there', async (path, place) => {
  const { status, headers } = await ask(`/api/${path}`)
  expect([status, headers.get('location')]).toEqual([302, place])
})

test.each([
  ['GET', ['GET', '/film', ['range', 'host', 'connection']]],
  // Only what asks may be sent on, never what was sent.
  ['POST', ['GET', '/film', ['range', 'host', 'connection']]],
])('another host gives its file to the site, and learns nothing of the user: %s', async (method, asked) => {
  const check = vi.spyOn(BlockList.prototype, 'check').mockReturnValue(false)
  const headers = { 'blade-auth': 'secret', authorization: 'secret', cookie: 'secret', range: 'bytes=0-3' }
  const answer = await ask(`/api/file?to=${storage}/signed`, { method, headers })
  expect(await answer.json()).toEqual(asked)
  expect(answer.status).toBe(206)
  expect(Object.fromEntries(answer.headers)).toMatchObject({
    'content-range': 'bytes 0-3/9',
    'content-security-policy': 'sandbox',
  })
  expect(answer.headers.get('set-cookie')).toBeNull()
  await expect((await ask(`/api/file?to=${storage}/half`)).text()).rejects.toContain('breaks off')
  check.mockRestore()
})

test('the public address of the site is for the browser, which has the session; no other host leads there', async () => {
  const site = (path: string) => ask(`https://app.example.com${path}`)
  const { status, headers } = await site(`/api/file?to=${publicAddress}`)
  expect([status, headers.get('location')]).toEqual([302, publicAddress])
  const check = vi.spyOn(BlockList.prototype, 'check').mockReturnValue(false)
  const told = vi.spyOn(console, 'error').mockReturnValue()
  expect((await site(`/api/file?to=${storage}/back`)).status).toBe(502)
  expect(told).toHaveBeenCalledWith(expect.stringContaining('leads back to this site'))
  check.mockRestore()
})

test('what was made on another host is not fetched', async () => {
  expect(await (await ask('/api/made')).text()).toBe('made')
})

test.each([
  'http://localhost:1',
  'http://2130706433',
  'http://[::1]',
  'http://[::ffff:10.0.0.1]',
  'http://169.254.169.254/latest',
  'http://[fd00::1]',
  'ftp://1.1.1.1',
])('nobody is led to %s, behind the site', async (place) => {
  const told = vi.spyOn(console, 'error').mockReturnValue()
  expect((await ask(`/api/file?to=${place}`)).status).toBe(502)
  expect(told).toHaveBeenCalledWith(expect.stringMatching(/inside this site's own network|not supported/))
})

test.each([
  ['kinds', 'sandbox', 'attachment'],
  ['page', 'sandbox', 'attachment'],
  ['unnamed', 'sandbox', 'attachment'],
  ['drawing', 'sandbox', 'attachment; filename="a;b.svg"'],
  ['photo', 'sandbox', null],
  ['feedback', null, null],
])('a page that someone uploaded gets nothing of the app, nor its address: %s', async (path, policy, disposition) => {
  const { headers } = await ask(`/api/${path}`)
  expect([headers.get('content-security-policy'), headers.get('content-disposition')]).toEqual([policy, disposition])
})

test('an answer that breaks off is no whole one, and a line tells of it', async () => {
  await expect((await ask('/api/half')).text()).rejects.toBe(`${address}/gate breaks off: other side closed`)
  await (await ask('/api/half')).body!.cancel()
})

test.each([
  ['/chat', 'heard 你好'],
  ['/api/none', 'Unexpected server response: 502'],
  ['/api/slow', 'WebSocket was closed before the connection was established'],
])('a web socket at %s: %s', async (path, outcome) => {
  vi.spyOn(console, 'error').mockReturnValue()
  const line = new WebSocket(`ws://localhost:${port}${path}`)
  const heard = new Promise((settle) => {
    line.on('open', () => line.send('你好'))
    line.on('message', (said) => settle(String(said)))
    line.on('error', ({ message }) => settle(message))
  })
  if (path === '/api/slow') real.once('upgrade', () => line.close())
  expect(await heard).toBe(outcome)
  line.close()
  await expect.poll(() => left).toContain(`/gate${path}`)
})

test.each([
  'Accept: */*',
  'Authorization: Basic YTpi',
  'Connection: close, x-forwarded-for',
  'Content-Length: 0',
  'Cookie: a=1',
  'Date: today',
  'Expect: 100-continue',
  'Host: elsewhere',
  'HTTP2-Settings: AAMAAABkAAQAAP__',
  'Keep-Alive: timeout=0',
  'Origin: https://a.cn',
  'Max-Forwards: 0',
  'Proxy-Connection: close',
  'TE: trailers',
  'Trailer: a',
  'Transfer-Encoding: chunked',
  'Upgrade: h2c',
  '__proto__: a',
])('a handshake with %j passes on only what it needs', async (header) => {
  const key = btoa('0123456789abcdef')
  const needed = ['Sec-WebSocket-Version: 13', `Sec-WebSocket-Key: ${key}`]
  const lines = [
    'Connection: Upgrade',
    'Upgrade: websocket',
    'Host: site',
    'X-Forwarded-For: made up',
    ...needed,
    header,
  ]
  const line = connect(port, '127.0.0.1')
  line.write(['GET /chat HTTP/1.1', ...lines, '\r\n'].join('\r\n'))
  const [answer] = await once(line, 'data')
  line.destroy()
  expect(String(answer)).toMatch(/^HTTP\/1.1 101 /)
  expect(handshakes.at(-1)).toEqual({
    host: new URL(address).host,
    connection: 'Upgrade',
    upgrade: 'websocket',
    'sec-websocket-version': '13',
    'sec-websocket-key': key,
    'x-forwarded-for': expect.stringMatching(/^made up, .*127\.0\.0\.1$/),
  })
})
