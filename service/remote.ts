// Passes on what the app asks to the service that the settings name, and the answers as they come.
import { Hono } from 'hono'
import { proxy } from 'hono/proxy'
import type { EventEmitter } from 'node:events'
import http, { type IncomingMessage } from 'node:http'
import https from 'node:https'
import { pipeline, type Duplex } from 'node:stream'
import { service } from '../scripts/settings.ts'

export const hint = `Service  ${service}`

export const app = new Hono()

app.all('/api/*', async ({ req }) => {
  const { pathname, search } = new URL(req.url)
  const raw = new Request(req.raw)
  // Neither is for the service: its own name, and a question that this server has answered.
  for (const name of ['host', 'expect']) raw.headers.delete(name)
  const answer = await proxy(service + pathname + search, { raw, redirect: 'manual' })
  const elsewhere = answer.headers.get('location')
  if (elsewhere?.startsWith(`${service}/`)) answer.headers.set('location', elsewhere.slice(service.length))
  return answer
})

app.onError((error, context) => {
  const { message } = (error as { cause?: Error }).cause ?? error
  if (!context.req.raw.signal.aborted) console.error(`${service} does not answer: ${message}`)
  return context.text('', 502)
})

export function serveSockets(server: EventEmitter) {
  server.on('upgrade', ({ url = '', headers }: IncomingMessage, phone: Duplex) => {
    if (!/^\/(api|chat)\b/.test(url)) return
    const call = (service.startsWith('https') ? https : http).request(service + url, {
      headers: { ...headers, host: new URL(service).host },
    })
    phone.on('error', () => call.destroy())
    const refuse = (reason: string) => {
      if (phone.destroyed) return
      console.error(`${service}${url} opens no web socket: ${reason}`)
      phone.end('HTTP/1.1 502 Bad Gateway\r\n\r\n')
    }
    call.on('response', ({ statusCode }) => refuse(`it answers ${statusCode}`))
    call.on('error', ({ message }) => refuse(message))
    call.on('upgrade', ({ rawHeaders }, line, first) => {
      const lines = rawHeaders.map((part, i) => part + (i % 2 ? '\r\n' : ': ')).join('')
      phone.write(`HTTP/1.1 101 Switching Protocols\r\n${lines}\r\n`)
      line.unshift(first)
      pipeline(phone, line, phone, () => {})
    })
    call.end()
  })
}
