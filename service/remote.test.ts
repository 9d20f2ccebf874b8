// @vitest-environment node
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, expect, test, vi } from 'vitest'
import { WebSocket, WebSocketServer } from 'ws'

const listening = async (server: Server) => {
  await new Promise<void>((ready) => server.listen(0, ready))
  return (server.address() as AddressInfo).port
}

const real = createServer((request, response) => {
  if (request.url === '/api/moved') return response.writeHead(302, { location: `${address}/api/here` }).end()
  response.writeHead(206, { 'content-type': 'video/mp4', 'content-range': 'bytes 0-3/9', 'set-cookie': ['a=1', 'b=2'] })
  response.write(`${request.method} ${request.url} ${request.headers.host} ${request.headers.range} `)
  request.pipe(response)
})
const address = `http://localhost:${await listening(real)}`
new WebSocketServer({ server: real, path: '/chat' }).on('connection', (line) =>
  line.on('message', (said) => line.send(`heard ${said}`)),
)

vi.stubEnv('SERVICE', `${address}/`)
const { app, serveSockets } = await import('./remote.ts')
const site = createServer()
serveSockets(site)
const port = await listening(site)
afterAll(() => [real, site].forEach((server) => server.close()))

test('a question and its answer arrive whole', async () => {
  const answer = await app.request('/api/film?name=%E5%A1%94', {
    method: 'PUT',
    body: 'sent',
    headers: { range: 'bytes=0-3', host: 'site' },
  })
  expect(answer.status).toBe(206)
  expect(answer.headers.get('content-range')).toBe('bytes 0-3/9')
  expect(answer.headers.get('set-cookie')).toBe('a=1, b=2')
  expect(await answer.text()).toBe(`PUT /api/film?name=%E5%A1%94 ${new URL(address).host} bytes=0-3 sent`)
})

test('who is sent on stays at the site', async () => {
  const { status, headers } = await app.request('/api/moved')
  expect([status, headers.get('location')]).toEqual([302, '/api/here'])
})

test.each([
  ['/chat', 'heard 你好'],
  ['/api/none', 'Unexpected server response: 502'],
])('a web socket at %s: %s', async (path, outcome) => {
  vi.spyOn(console, 'error').mockReturnValue()
  const line = new WebSocket(`ws://localhost:${port}${path}`)
  const heard = new Promise((settle) => {
    line.on('open', () => line.send('你好'))
    line.on('message', (said) => settle(String(said)))
    line.on('error', ({ message }) => settle(message))
  })
  expect(await heard).toBe(outcome)
  line.close()
})
