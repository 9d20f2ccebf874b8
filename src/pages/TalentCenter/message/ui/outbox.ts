import { reactive, toRaw, watch } from 'vue'
import { toast } from '@/platform/dialogs'
import { storedPhotos } from '@/platform/media'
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

/** A message that is being sent, or that failed. */
export interface Outgoing {
  message: ChatMessage
  failed: boolean
  /** A picture or video. */
  file?: File
  /** How much of the file is uploaded, from 0 to 1. */
  progress?: number
  /** Why it can't be sent again either. */
  refusal?: string
}

/** By the error code of Tencent Cloud Chat. */
const refusals = new Map<unknown, string>([
  [2252, '这种图片发不了'],
  [2351, '视频超过 100 MB，发不了'],
  [2352, '这种视频发不了'],
  [20007, '对方不接收你的消息'],
  [80001, '有敏感内容，没有发出'],
  [80004, '有敏感内容，没有发出'],
])

const key = 'chatOutbox'
/** `photo`: the name of a picture. If it is from the camera, it is still on the phone after a restart. */
type Stored = ChatMessage & { photo?: string }
export const outbox = reactive<Outgoing[]>([])

async function restore(message: Stored) {
  if (!message.photo) return outbox.push({ message, failed: true })
  const [file] = await storedPhotos([message.photo])
  if (!file) return undefined
  const payload = { imageInfoArray: [{ url: URL.createObjectURL(file) }] }
  return outbox.push({ message: { ...message, payload } as ChatMessage, file, failed: true })
}
// Stored in case the app closes. Sending one twice is safe, because its id stays the same.
void Promise.all((storage.get<Stored[]>(key) || []).map(restore)).then((restored) => {
  if (!restored.includes(undefined)) return
  storage.set(key, unsent())
  toast('刚才的图片或视频可能没有发出，请看一下')
})

/** Also known before the chat is connected. */
export const ownId = () => chatUser.value || useSession().userId || ''

/** Only those of the current user are stored. */
const unsent = () =>
  outbox
    .filter(({ refusal, message }) => !refusal && message.from === ownId())
    .map(({ message, file }): Stored => ({ ...message, photo: file?.name }))
watch(unsent, (messages) => storage.set(key, messages))

type Listener = (message: ChatMessage) => void
const listeners: Listener[] = []
/** Runs after each message that was sent. */
export const onSent = (listener: Listener) => listeners.push(listener)

/** Removes messages that have arrived. */
export function removeArrived(arrived: ChatMessage[]) {
  const ids = new Set(arrived.map(({ ID }) => ID))
  for (const sent of outbox.filter(({ message }) => ids.has(message.ID))) {
    outbox.splice(outbox.indexOf(sent), 1)
    for (const listener of listeners) listener(sent.message)
  }
}

let isReported = false

/** Sends a message from the outbox, or tries again. */
export async function deliver(sent: Outgoing) {
  sent.failed = false
  const message = toRaw(sent.message)
  try {
    // Even if signing in takes too long, the existing connection may work.
    await withTimeout(ensureChat()).catch(() => {})
    const arrived = await sendMessage(message, sent.file, (progress) => (sent.progress = progress))
    removeArrived([message])
    // Keeps the local picture, to avoid downloading it.
    publishMessages([sent.file ? ({ ...arrived, payload: message.payload } as ChatMessage) : arrived])
    if (!isReported) report('sendMessage', 'sendMessage-success')
    isReported = true
  } catch (error) {
    sent.failed = true
    sent.refusal = refusals.get((error as { code?: number } | undefined)?.code)
    report('sendMessage', `sendMessage-failed#error: ${error}`)
  }
}

const isSystemLine = ({ message: { type, payload } }: Outgoing) =>
  type === 'TIMCustomElem' && payload.data === 'send_system_info'
// The user can't see or resend these.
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
  outbox.push({ message, file, failed: false, progress: file && 0 })
  return deliver(outbox.at(-1)!)
}
