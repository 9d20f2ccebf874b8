import type { EventEmitter } from 'node:events'
import { createServer, request, type IncomingMessage, type OutgoingHttpHeaders } from 'node:http'
import type { Socket } from 'node:net'

/** A proxy that adds the header with the test's world, because WebDriver can't set headers. */
export function worldProxy(service: URL, named: OutgoingHttpHeaders, events: EventEmitter) {
  const pass = ({ method, url, headers }: IncomingMessage) =>
    request({ port: service.port, method, path: url, headers: { ...headers, ...named } })
  const proxy = createServer((asked, answered) => {
    const passed = pass(asked).on('response', (answer) => {
      answered.writeHead(answer.statusCode!, answer.headers)
      answer.pipe(answered)
    })
    asked.pipe(passed)
    const sent: Buffer[] = []
    asked.on('data', (part) => sent.push(part))
    const postDataJSON = () => JSON.parse(Buffer.concat(sent).toString())
    asked.on('end', () => events.emit('request', { url: () => asked.url, method: () => asked.method, postDataJSON }))
  })
  proxy.on('upgrade', (asked, near: Socket) => {
    pass(asked)
      .on('upgrade', ({ rawHeaders }, far) => {
        const lines = rawHeaders.map((text, i) => text + (i % 2 ? '\r\n' : ': ')).join('')
        near.write(`HTTP/1.1 101 Switching Protocols\r\n${lines}\r\n`)
        far.pipe(near).pipe(far)
        near.on('error', () => far.destroy())
      })
      .end()
  })
  return proxy
}
