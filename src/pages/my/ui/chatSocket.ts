import { ref } from 'vue'
import type { ChatLogVO } from '@/api/userCenter'
import { $base } from '@/config/base'
import { fromJson, recordOf } from '@/utils/request'

const pause = 3000
/** A weak signal, or what stands between, may leave a line unanswered: then it counts as lost. */
const patience = 10_000

/** Says who calls; the service adds who answers. */
interface Hello {
  userId?: string
  visitorId: string
  parentId: '0'
  customerId?: string
}
type Assigned = { getCustomerId?: string }

/**
 * The line to customer service. It is opened again whenever it is lost, until `close`; what was sent without one goes
 * when it is back. `send` resolves when the text has gone.
 */
export function chatSocket(hello: Hello, receive: (frame: ChatLogVO) => void, opened: () => void) {
  /** "none" until it was open for a first time: there may be no chat behind the address. */
  const state = ref<'opening' | 'open' | 'lost' | 'none'>('opening')
  const waiting: { text: string; sent: () => void }[] = []
  let ended = false
  let line: WebSocket | undefined
  let again: ReturnType<typeof setTimeout>

  function flush() {
    while (state.value === 'open' && waiting.length) {
      const { text, sent } = waiting.shift()!
      line!.send(text)
      sent()
    }
  }
  function lost() {
    state.value = ['open', 'lost'].includes(state.value) ? 'lost' : 'none'
    if (!ended) again = setTimeout(connect, pause)
  }
  function connect() {
    const address = $base.chatSocket || `${$base.baseUrl || location.origin}/chat`.replace(/^http/, 'ws')
    line = new WebSocket(address)
    const givingUp = setTimeout(() => line!.close(), patience)
    line.onopen = () => {
      clearTimeout(givingUp)
      state.value = 'open'
      line!.send(JSON.stringify(hello))
      opened()
      flush()
    }
    line.onmessage = ({ data }) => {
      const frame = typeof data === 'string' ? recordOf(fromJson<ChatLogVO & Assigned>(data)) : undefined
      if (frame?.getCustomerId) hello.customerId = frame.getCustomerId
      else if (frame) receive(frame)
    }
    line.onclose = () => {
      clearTimeout(givingUp)
      lost()
    }
  }
  connect()

  return {
    state,
    customerId: () => hello.customerId,
    send: (frame: object) =>
      new Promise<void>((sent) => {
        waiting.push({ text: JSON.stringify(frame), sent })
        flush()
      }),
    close() {
      ended = true
      clearTimeout(again)
      line?.close()
    },
  }
}
