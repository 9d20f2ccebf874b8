import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, expect, test } from 'vitest'
import { download } from '.'

/** Answers what its address tells. */
const server = createServer(({ url, method }, response) => {
  const { status, type, body } = JSON.parse(decodeURIComponent(url!.slice(2)))
  response.writeHead(method === 'OPTIONS' ? 204 : status, { 'content-type': type, 'access-control-allow-origin': '*' })
  response.end(body)
}).listen(0)
afterAll(() => server.close())

const refusal = '{"code":400,"success":false,"msg":"请先购买"}'
test.each([
  ['a document', 200, 'application/pdf', '%PDF-1.7', true],
  ['a text that looks like JSON', 200, 'text/plain', '{"工程":1}', true],
  ['an error status', 404, 'application/pdf', '%PDF-1.7', false],
  ['a refusal of the service', 200, 'application/json', refusal, false],
  ['a refusal under another type', 200, 'application/octet-stream', refusal, false],
  ['the sign-in page of a WiFi', 200, 'text/html; charset=utf-8', '<form>', false],
  ['nothing', 200, 'application/pdf', '', false],
])('%s', async (_, status, type, body, arrives) => {
  const { port } = server.address() as AddressInfo
  const address = `http://localhost:${port}/?${encodeURIComponent(JSON.stringify({ status, type, body }))}`
  const came = await download(address).then(
    (file) => file.text(),
    () => 'failed',
  )
  expect(came).toBe(arrives ? body : 'failed')
})
