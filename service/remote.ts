// Forwards the app's requests to the real service, and streams its answers back.
import type { HttpBindings } from '@hono/node-server'
import { Hono } from 'hono'
import { proxy } from 'hono/proxy'
import type { EventEmitter } from 'node:events'
import http, { type IncomingMessage } from 'node:http'
import https from 'node:https'
import type { Socket } from 'node:net'
import { pipeline, type Duplex } from 'node:stream'
import { URL } from 'node:url'
import { service, settings } from '../scripts/settings.ts'
import { isPlain } from '../src/api/path.ts'
import { fetchElsewhere } from './elsewhere.ts'
import { keepApart } from './keptApart.ts'

export const hint = `Service  ${service}`

export const app = new Hono<{ Bindings: HttpBindings }>()

const reasonOf = ({ message, cause }: { message: string; cause?: Error }) => cause?.message ?? message

/** Aborts a broken answer with a short reason, because the server prints it: one line instead of a stack trace. */
function forward(body: ReadableStream<Uint8Array>) {
  const { readable, writable } = new TransformStream<Uint8Array>()
  body
    .pipeTo(writable, { preventAbort: true })
    // Without an error, it was the phone that closed the connection.
    .catch((error?: Error) => writable.abort(error && `${service} breaks off: ${reasonOf(error)}`))
  return readable
}

/** The address of a call at the service. Other paths, even when written as "/api/../admin", have none. */
function addressAt(url: string) {
  const { pathname = '', search } = URL.parse(url, service) ?? {}
  return /^\/(api\/|chat$)/.test(pathname) && isPlain(pathname) ? service + pathname + search : undefined
}

/** Adds the true sender to those that a call names, so that the service can tell who tries many passwords. */
const senders = (named: string | string[] | undefined, { remoteAddress = 'unknown' }: Socket) =>
  [named, remoteAddress].filter(Boolean).join(', ')

/** Hosts that may get the user's session. */
const trusted = [new URL(service).host, ...(settings.VITE_DOCUMENT_HOSTS?.split(',') ?? [])].filter(Boolean)

const isRedirect = ({ status }: Response) => status > 300 && status < 400

app.all('/api/*', async ({ req, env, notFound }) => {
  const address = addressAt(req.url)
  if (!address) return notFound()
  const raw = new Request(req.raw)
  // The service gets its own host name and, as from phones, no origin, and this server has already answered `expect`.
  for (const name of ['host', 'origin', 'expect']) raw.headers.delete(name)
  raw.headers.set('x-forwarded-for', senders(req.header('x-forwarded-for'), env.incoming.socket))
  let answer = await proxy(address, { raw, redirect: 'manual' })
  const isOwnPage = req.path === settings.VITE_FEEDBACK
  if (answer.headers.has('location')) {
    const place = new URL(answer.headers.get('location')!, address)
    const { href, host } = place
    // Redirects within the service become redirects within this site.
    answer.headers.set('location', href.startsWith(`${service}/`) ? href.slice(service.length) : href)
    // A service behind a proxy can also name this site by its public address.
    const isTrusted = [new URL(req.url).host, ...trusted].includes(host)
    if (isRedirect(answer) && !isOwnPage && !isTrusted) {
      // The browser would send the session along.
      await answer.body?.cancel()
      answer = await fetchElsewhere(place, req.raw)
    }
  }
  if (!isOwnPage) keepApart(answer.headers)
  return answer.body ? new Response(forward(answer.body), answer) : answer
})

app.onError((error, context) => {
  if (!context.req.raw.signal.aborted) console.error(`${service} does not answer: ${reasonOf(error)}`)
  return context.text('', 502)
})

export const hasSocket = (url: string) => !!addressAt(url)

/** What a handshake needs. Node throws at some other headers. */
const handshake = ({ headers }: IncomingMessage) =>
  Object.entries(headers).filter(([name]) => /^sec-websocket-[a-z]+$/.test(name))

function connect(request: IncomingMessage, phone: Duplex) {
  const address = addressAt(request.url!)
  if (!address) return
  const call = (service.startsWith('https') ? https : http).request(address, {
    headers: {
      ...Object.fromEntries(handshake(request)),
      connection: 'Upgrade',
      upgrade: 'websocket',
      'x-forwarded-for': senders(request.headers['x-forwarded-for'], request.socket),
    },
  })
  const hangUp = () => [phone, call].forEach((side) => side.destroy())
  // A stream reports its end only while it is read.
  phone.on('error', hangUp).on('end', hangUp).resume()
  const refuse = (reason: string) => {
    call.destroy()
    if (phone.destroyed) return
    console.error(`${address} opens no web socket: ${reason}`)
    phone.end('HTTP/1.1 502 Bad Gateway\r\n\r\n')
  }
  call.on('response', ({ statusCode }) => refuse(`it answers ${statusCode}`))
  call.on('error', ({ message }) => refuse(message))
  call.on('upgrade', (answer, line, first) => {
    const lines = handshake(answer).map((header) => `${header.join(': ')}\r\n`)
    phone.write(
      `HTTP/1.1 101 Switching Protocols\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n${lines.join('')}\r\n`,
    )
    line.unshift(first)
    pipeline(phone, line, phone, () => {})
  })
  call.end()
}

export function serveSockets(server: EventEmitter) {
  server.on('upgrade', (request: IncomingMessage, phone: Duplex) => {
    try {
      connect(request, phone)
    } catch (error) {
      // Nobody else catches it: it would end the whole site.
      console.error(error)
      phone.destroy()
    }
  })
}
