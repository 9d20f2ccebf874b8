import { upload } from '../network'
import type { ChatEvents, ChatMessage, OpenClient } from './types'

/** An event, or the answer to the call with that id. */
type Frame = { event: keyof ChatEvents; data: never } | { id: number; data?: unknown; error?: string }
type Settle = (answer: { data?: unknown; error?: string }) => void

const answerTimeout = 10_000
const retryDelay = 2000

/** Connects to the stand-in service: JSON over a web socket, which reopens when it is lost. */
export const openClient: OpenClient = ({ address, userSig }, emit) => {
  const waiting = new Map<number, Settle>()
  let asked = 0
  let closed = false
  let socket: WebSocket

  /** A dead connection can look open. Without an answer in time it is replaced. */
  const answerTo = <T>(id: number) =>
    new Promise<T>((resolve, reject) => {
      waiting.set(id, ({ data, error }) => (error ? reject(new Error(error)) : resolve(data as T)))
      setTimeout(() => waiting.has(id) && disconnect(), answerTimeout)
    })

  function call<T>(name: string, ...sent: unknown[]) {
    if (socket.readyState !== WebSocket.OPEN) return Promise.reject(new Error('no connection'))
    socket.send(JSON.stringify([++asked, name, ...sent]))
    return answerTo<T>(asked)
  }

  function receive(frame: Frame) {
    if ('event' in frame) return emit(frame.event, frame.data)
    waiting.get(frame.id)?.(frame)
    waiting.delete(frame.id)
  }

  /** Opens a new connection afterwards, unless the client was closed. */
  function disconnect() {
    socket.onclose = null
    socket.close()
    for (const settle of waiting.values()) settle({ error: 'connection lost' })
    waiting.clear()
    if (closed) return
    emit('ready', false)
    setTimeout(() => closed || login().catch(() => {}), retryDelay)
  }

  async function login() {
    const opening = ++asked
    socket = new WebSocket(`${address || location.origin}/api/messaging`.replace(/^http/, 'ws'))
    socket.onopen = () => receive({ id: opening })
    socket.onclose = disconnect
    socket.onmessage = ({ data }) => receive(JSON.parse(data))
    await answerTo(opening)
    await call('login', userSig)
    emit('ready', true)
  }

  async function uploaded({ type }: ChatMessage, file: File, onProgress?: (part: number) => void) {
    const { text } = await upload(`${address}/api/base-api/oss/put-file`, file, { onProgress })
    const { link } = JSON.parse(text).data
    return type === 'TIMVideoFileElem' ? { videoUrl: link } : { imageInfoArray: [{ url: link }] }
  }

  return {
    login,
    close() {
      closed = true
      disconnect()
    },
    conversations: () => call('conversations'),
    conversation: (id) => call('conversation', id),
    markRead: (id) => call('markRead', id),
    history: (id, next) => call('history', id, next),
    send: async (message, file, onProgress) =>
      call('send', { ...message, payload: file ? await uploaded(message, file, onProgress) : message.payload }),
  }
}
