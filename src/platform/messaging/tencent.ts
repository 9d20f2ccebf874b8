import TencentCloudChat, { type ChatSDK, type Conversation, type Message } from '@tencentcloud/chat'
import TIMUploadPlugin from 'tim-upload-plugin'
import { withTimeout } from '../withTimeout'
import { conversationOf, idOf, messageOf, messagesOf, sentAs } from './tencentRecords'
import type { ChatMessage, OpenClient } from './types'

const { EVENT, TYPES } = TencentCloudChat
const retryDelay = 10_000

// The SDK allows one instance at a time.
let destroyed: Promise<unknown> = Promise.resolve()

/** Tencent Cloud Chat. */
export const openClient: OpenClient = ({ SDKAppID, userID, userSig }, emit) => {
  let sdk: ChatSDK
  let closed = false
  let waiting: ReturnType<typeof setTimeout>
  let asking: ReturnType<typeof setInterval>
  /** Messages that are not yet known to have arrived, by id. */
  const unsent = new Map<string, Message>()
  /** Conversations that were loaded since the connection was lost. */
  const upToDate = new Set<string>()
  /** The last request for messages, by conversation. The SDK mixes up answers that are on their way at the same time. */
  const requests = new Map<string, ReturnType<ChatSDK['getMessageList']>>()
  let end = () => {}
  const ended = new Promise<never>((_, reject) => (end = () => reject(new Error('closed'))))
  ended.catch(() => {})
  /** When it is closed, the SDK forgets what it was asked. */
  const answered = <T>(call: Promise<T>) => Promise.race([call, ended])

  /** The SDK reconnects by itself, but does not sign in again. */
  const signIn = () =>
    withTimeout(sdk.login({ userID, userSig })).catch((error) => {
      signInAgain()
      throw error
    })
  function signInAgain() {
    clearTimeout(waiting)
    waiting = setTimeout(() => closed || signIn().catch(() => {}), retryDelay)
  }

  function create(
    { ID, type, conversationID, conversationType, payload }: ChatMessage,
    file?: File,
    onProgress?: (part: number) => void,
  ) {
    const options = {
      to: conversationID.slice(conversationType.length),
      conversationType: conversationType as unknown as TencentCloudChat.TYPES,
      payload: file ? { file } : payload,
      cloudCustomData: sentAs(ID),
      onProgress,
    }
    if (type === 'TIMImageElem') return sdk.createImageMessage(options)
    if (type === 'TIMVideoFileElem') return sdk.createVideoMessage(options)
    return type === 'TIMCustomElem' ? sdk.createCustomMessage(options) : sdk.createTextMessage(options)
  }

  return {
    async login() {
      await destroyed
      if (closed) return
      sdk = TencentCloudChat.create({ SDKAppID })
      sdk.setLogLevel(1)
      sdk.registerPlugin({ 'tim-upload-plugin': TIMUploadPlugin })
      sdk.on(EVENT.MESSAGE_RECEIVED, ({ data }: { data: Message[] }) => emit('messages', messagesOf(data)))
      sdk.on(EVENT.MESSAGE_READ_BY_PEER, ({ data }: { data: Message[] }) => emit('read', data.map(idOf)))
      sdk.on(EVENT.CONVERSATION_LIST_UPDATED, ({ data }: { data: Conversation[] }) =>
        emit('conversations', data.map(conversationOf)),
      )
      sdk.on(EVENT.SDK_READY, () => emit('ready', true))
      sdk.on(EVENT.SDK_NOT_READY, () => {
        emit('ready', false)
        signInAgain()
      })
      sdk.on(EVENT.NET_STATE_CHANGE, ({ data: { state } }: { data: { state: unknown } }) => {
        upToDate.clear()
        emit('ready', state === TYPES.NET_STATE_CONNECTED && sdk.isReady())
        clearInterval(asking)
        // After one failed attempt, the SDK connects again only to ask something.
        if (!closed && state === TYPES.NET_STATE_DISCONNECTED)
          asking = setInterval(() => sdk.getAllReceiveMessageOpt().catch(() => {}), 5000)
      })
      sdk.on(EVENT.KICKED_OUT, () => emit('kickedOut', undefined))
      await signIn()
    },
    close() {
      closed = true
      end()
      clearInterval(asking)
      // On a weak line this can take long. Until then the SDK would hand out the old instance again, which then ends.
      destroyed = destroyed.then(() => sdk && withTimeout(sdk.destroy(), 600_000)).catch(() => {})
    },
    async conversations() {
      const { data } = await sdk.getConversationList()
      return data.isSyncCompleted ? data.conversationList.map(conversationOf) : undefined
    },
    conversation: async (id) => conversationOf((await sdk.getConversationProfile(id)).data.conversation),
    markRead: (conversationID) => sdk.setMessageRead({ conversationID }),
    async history(conversationID, nextReqMessageID) {
      function ask() {
        // The SDK would put messages missed while offline before those it knows. The system's notices only it has.
        if (!nextReqMessageID && !upToDate.has(conversationID) && conversationID !== '@TIM#SYSTEM') {
          sdk.callExperimentalAPI('clearLocalMessage', conversationID)
          upToDate.add(conversationID)
        }
        return sdk.getMessageList({ conversationID, nextReqMessageID })
      }
      const call = Promise.allSettled([requests.get(conversationID)]).then(ask)
      requests.set(conversationID, call)
      const { data } = await answered(call)
      return {
        messages: messagesOf(data.messageList),
        next: (!data.isCompleted && data.nextReqMessageID) || undefined,
      }
    },
    async send(message, file, onProgress) {
      const earlier = unsent.get(message.ID)
      const created = earlier ?? create(message, file, onProgress)
      unsent.set(message.ID, created)
      const { data } = await answered(earlier ? sdk.resendMessage(created) : sdk.sendMessage(created))
      unsent.delete(message.ID)
      return messageOf(data.message)
    },
  }
}
