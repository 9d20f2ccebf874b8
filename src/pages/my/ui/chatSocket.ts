import { ref } from 'vue'
import type { ChatLogVO } from '@/api/userCenter'
import { $base } from '@/config/base'
import { fromJson, recordOf } from '@/utils/request'

const retryDelay = 3000
/** A server or proxy may accept the connection and never answer. */
const connectTimeout = 10_000

/** The first message. The service replies with the `customerId`. */
interface Greeting {
  userId?: string
  visitorId: string
  parentId: '0'
  customerId?: string
}
type Assigned = { getCustomerId?: string }

/**
 * The connection to customer service. It reconnects until `close` is called, and queues messages while offline. `send`
 * resolves when the message was sent.
 */
export function chatSocket(greeting: Greeting, onMessage: (frame: ChatLogVO) => void, onOpen: () => void) {
  /** 'unavailable' until the first connection succeeds: the service may have no chat. */
  const state = ref<'opening' | 'open' | 'lost' | 'unavailable'>('opening')
  const queue: { text: string; sent: () => void }[] = []
  let closed = false
  let socket: WebSocket | undefined
  let retry: ReturnType<typeof setTimeout>

  function flush() {
    while (state.value === 'open' && queue.length) {
      const { text, sent } = queue.shift()!
      socket!.send(text)
      sent()
    }
  }
  function reconnect() {
    state.value = ['open', 'lost'].includes(state.value) ? 'lost' : 'unavailable'
    if (!closed) retry = setTimeout(connect, retryDelay)
  }
  function connect() {
    const address = $base.chatSocket || `${$base.baseUrl || location.origin}/chat`.replace(/^http/, 'ws')
    socket = new WebSocket(address)
    const timeout = setTimeout(() => socket!.close(), connectTimeout)
    socket.onopen = () => {
      clearTimeout(timeout)
      state.value = 'open'
      socket!.send(JSON.stringify(greeting))
      onOpen()
      flush()
    }
    socket.onmessage = ({ data }) => {
      const frame = typeof data === 'string' ? recordOf(fromJson<ChatLogVO & Assigned>(data)) : undefined
      if (frame?.getCustomerId) greeting.customerId = frame.getCustomerId
      else if (frame) onMessage(frame)
    }
    socket.onclose = () => {
      clearTimeout(timeout)
      reconnect()
    }
  }
  connect()

  return {
    state,
    customerId: () => greeting.customerId,
    send: (frame: object) =>
      new Promise<void>((sent) => {
        queue.push({ text: JSON.stringify(frame), sent })
        flush()
      }),
    close() {
      closed = true
      clearTimeout(retry)
      socket?.close()
    },
  }
}
