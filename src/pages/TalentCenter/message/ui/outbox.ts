import { reactive, toRaw, watch } from 'vue'
import {
  chatReady,
  chatUser,
  sendMessage,
  publishMessages,
  type ChatMessage,
  type MessageType,
  type Payloads,
} from '@/platform/messaging'
import { storage } from '@/platform/storage'
import { withTimeout } from '@/platform/withTimeout'
import { useSession } from '@/store/session'
import { ensureChat } from '@/utils/chat/initializeTIM'
import { report } from '@/utils/chat/monitor'
import { guid } from '@/utils/tool'

/** One's own message on its way, or one that did not go. */
export interface Outgoing {
  message: ChatMessage
  failed: boolean
  /** The picture or video that it is about, and how much of it has gone, from 0 to 1. */
  file?: File
  part?: number
}

const key = 'chatOutbox'
// Texts outlive the app. One that was on its way when it closed may have gone: sent again, it still arrives once.
const kept = storage.get<ChatMessage[]>(key) || []
export const outbox = reactive<Outgoing[]>(kept.map((message) => ({ message, failed: true })))

/** Known before chat stands, too. */
export const ownId = () => chatUser.value || useSession().userId || ''

/** The phone keeps only those of who is signed in. */
const texts = () =>
  outbox.filter(({ file, message }) => !file && message.from === ownId()).map(({ message }) => message)
watch(
  () =>
    texts()
      .map(({ ID }) => ID)
      .join(),
  () => storage.set(key, texts()),
)

type Reader = (message: ChatMessage) => void
const readers: Reader[] = []
/** Hears of each message that has gone from here, at the first try or a later one. */
export const onSent = (reader: Reader) => readers.push(reader)

/** Takes out what has arrived. */
export function settle(arrived: ChatMessage[]) {
  const ids = new Set(arrived.map(({ ID }) => ID))
  for (const sent of outbox.filter(({ message }) => ids.has(message.ID))) {
    outbox.splice(outbox.indexOf(sent), 1)
    for (const read of readers) read(sent.message)
  }
}

let counted = false

/** Sends what lies in the outbox, again if need be. */
export async function deliver(sent: Outgoing) {
  sent.failed = false
  const message = toRaw(sent.message)
  try {
    // A sign-in without an end holds up nothing: the connection that stands may do.
    await withTimeout(ensureChat()).catch(() => {})
    const arrived = await sendMessage(message, sent.file, (part) => (sent.part = part))
    settle([message])
    // The picture is here already: it need not be loaded.
    publishMessages([sent.file ? ({ ...arrived, payload: message.payload } as ChatMessage) : arrived])
    if (!counted) report('sendMessage', 'sendMessage-success')
    counted = true
  } catch (error) {
    sent.failed = true
    report('sendMessage', `sendMessage-failed#error: ${error}`)
  }
}

const isSystemLine = ({ message: { type, payload } }: Outgoing) =>
  type === 'TIMCustomElem' && payload.data === 'send_system_info'
// Nobody wrote these, so nobody sends them again.
watch(chatReady, (ready) => {
  if (ready) outbox.filter((sent) => sent.failed && isSystemLine(sent)).forEach(deliver)
})

type Content = { [T in MessageType]: { type: T; payload: Payloads[T] } }[MessageType]

export function send(conversationID: string, content: Content, file?: File) {
  const message = {
    ...content,
    ID: guid(),
    conversationID,
    conversationType: conversationID.startsWith('GROUP') ? 'GROUP' : 'C2C',
    flow: 'out',
    from: ownId(),
    time: Math.floor(Date.now() / 1000),
  } as ChatMessage
  outbox.push({ message, file, failed: false, part: file && 0 })
  return deliver(outbox.at(-1)!)
}
