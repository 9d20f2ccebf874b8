import type { EventEmitter } from 'node:events'
import { WebSocketServer, type WebSocket } from 'ws'

const doors = new Map<string, (line: WebSocket) => void>()

/** Who opens a web socket at this path is handed to `enter`. */
export const socket = (path: string, enter: (line: WebSocket) => void) => void doors.set(path, enter)

export const hasSocket = (url: string) => doors.has(url)

export function serveSockets(server: EventEmitter) {
  const sockets = new WebSocketServer({ noServer: true })
  server.on('upgrade', (request, stream, head) => {
    const enter = doors.get(request.url ?? '')
    if (!enter) return
    sockets.handleUpgrade(request, stream, head, (line) => {
      // One that breaks is closed by then; unheard, its error would end the whole site.
      line.on('error', () => {})
      enter(line)
    })
  })
}
