// @vitest-environment node
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { createServer } from 'node:http'
import { connect, type AddressInfo } from 'node:net'
import { setTimeout } from 'node:timers/promises'
import { afterAll, expect, test } from 'vitest'

const asked: string[] = []
const service = createServer(({ url = '' }, response) => response.end(void asked.push(url)))

/** A port that is free: this server's own until it closes. */
async function portOf(server = createServer()) {
  await once(server.listen(0), 'listening')
  return (server.address() as AddressInfo).port
}
async function start(SERVICE: string) {
  const other = createServer()
  const port = await portOf(other)
  await once(other.close(), 'close')
  const env = { ...process.env, PORT: `${port}`, SERVICE, VITE_HOST_APP: 'https://host.example.cn' }
  const site = spawn(process.execPath, ['service/index.ts'], { env })
  afterAll(() => void site.kill())
  await once(site.stdout, 'data')
  return port
}
const sites = {
  'the stand-in': await start(''),
  'a service': await start(`http://localhost:${await portOf(service)}`),
}
afterAll(() => void service.close())

const frame = (text: string) => `\x81${String.fromCharCode(128 + text.length)}\0\0\0\0${text}`
const broken = '\xff\xff'

test.each<[site: keyof typeof sites, path: string, protocol: string, said: string, status: number]>([
  ['the stand-in', '/none', 'h2c', '', 404],
  ['the stand-in', '/none', 'websocket', '', 404],
  ['the stand-in', '/chat', 'websocket', frame('hello'), 101],
  ['the stand-in', '/chat', 'websocket', frame('null'), 101],
  ['the stand-in', '/chat', 'websocket', frame('{"message":{"toString":1}}'), 101],
  ['the stand-in', '/chat', 'websocket', broken, 101],
  ['the stand-in', '/api/messaging', 'websocket', frame('hello'), 101],
  ['a service', '/none', 'h2c', '', 404],
  ['a service', '/api/data', 'h2c', '', 200],
  ['a service', '/none', 'websocket', '', 404],
  ['a service', '/chat', 'websocket', '', 502],
  ['a service', '/api/../admin', 'websocket', '', 404],
  ['a service', '/api/..%2fadmin', 'websocket', '', 404],
  ['a service', '/api/..;/admin', 'websocket', '', 404],
  ['a service', '/api/%2f%2e./admin', 'h2c', '', 404],
  ['a service', '//[/api/', 'websocket', '', 404],
])('before %s, a line to %s for %s ends nothing but itself', async (site, path, protocol, said, status) => {
  const port = sites[site]
  const line = connect(port)
  const headers = ['Host: site', 'Connection: Upgrade', `Upgrade: ${protocol}`, 'Sec-WebSocket-Version: 13']
  line.write(
    [`GET ${path} HTTP/1.1`, ...headers, `Sec-WebSocket-Key: ${btoa('0123456789abcdef')}`, '\r\n'].join('\r\n'),
  )
  const [answer] = await once(line, 'data')
  expect(String(answer).slice(0, 12)).toBe(`HTTP/1.1 ${status}`)
  line.write(said, 'latin1')
  await setTimeout(50)
  line.resetAndDestroy()
  await setTimeout(50)

  const page = await fetch(`http://localhost:${port}`)
  expect(page.headers.get('content-security-policy')).toBe("frame-ancestors 'self' https://host.example.cn")
  expect(asked).not.toContain('/admin')
})
