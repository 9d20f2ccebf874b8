import type { EventEmitter } from 'node:events'
import { WebSocketServer, type WebSocket } from 'ws'

const handlers = new Map<string, (line: WebSocket) => void>()

/** Calls `connect` with each web socket that is opened at this path. */
export const socket = (path: string, connect: (line: WebSocket) => void) => void handlers.set(path, connect)

export const hasSocket = (url: string) => handlers.has(url)

export function serveSockets(server: EventEmitter) {
  const sockets = new WebSocketServer({ noServer: true })
  server.on('upgrade', (request, stream, head) => {
    const connect = handlers.get(request.url ?? '')
    if (!connect) return
    sockets.handleUpgrade(request, stream, head, (line) => {
      // A broken connection is already closed; without a listener its error would crash the server.
      line.on('error', () => {})
      connect(line)
    })
  })
}
