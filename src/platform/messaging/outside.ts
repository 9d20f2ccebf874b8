import TencentCloudChat, { type ChatSDK, type Message } from '@tencentcloud/chat'
import TIMUploadPlugin from 'tim-upload-plugin'
import type { ChatMessage, Conversation, OpenClient } from './types'

const { EVENT, TYPES } = TencentCloudChat

/** The SDK goes on changing its own records; what is told here stays as it was told. */
const copy =
  <T>(fields: string) =>
  (record: object) =>
    Object.fromEntries(fields.split(' ').map((name) => [name, record[name as never]])) as T
const messageOf = copy<ChatMessage>(
  'ID type payload conversationID conversationType flow from time nick avatar isPeerRead',
)
const conversationOf = copy<Conversation>('conversationID type unreadCount remark userProfile groupProfile lastMessage')

// An application has one instance at a time: the next sign-in waits until the last one has gone.
let gone: Promise<unknown> = Promise.resolve()

/** Tencent Cloud Chat. */
export const openClient: OpenClient = ({ SDKAppID, userID, userSig }, emit) => {
  let sdk: ChatSDK
  const tried = new Map<string, Message>()

  function create(
    { type, conversationID, conversationType, payload }: ChatMessage,
    file?: File,
    onProgress?: (part: number) => void,
  ) {
    const options = {
      to: conversationID.slice(conversationType.length),
      conversationType: conversationType as unknown as TencentCloudChat.TYPES,
      payload: file ? { file } : payload,
      onProgress,
    }
    if (type === 'TIMImageElem') return sdk.createImageMessage(options)
    if (type === 'TIMVideoFileElem') return sdk.createVideoMessage(options)
    return type === 'TIMCustomElem' ? sdk.createCustomMessage(options) : sdk.createTextMessage(options)
  }

  return {
    async login() {
      await gone
      sdk = TencentCloudChat.create({ SDKAppID })
      sdk.setLogLevel(1)
      sdk.registerPlugin({ 'tim-upload-plugin': TIMUploadPlugin })
      const messages = ({ data }: { data: Message[] }) => emit('messages', data.map(messageOf))
      sdk.on(EVENT.MESSAGE_RECEIVED, messages)
      sdk.on(EVENT.MESSAGE_READ_BY_PEER, messages)
      sdk.on(EVENT.CONVERSATION_LIST_UPDATED, ({ data }: { data: object[] }) =>
        emit('conversations', data.map(conversationOf)),
      )
      sdk.on(EVENT.SDK_READY, () => emit('ready', true))
      sdk.on(EVENT.SDK_NOT_READY, () => emit('ready', false))
      sdk.on(EVENT.NET_STATE_CHANGE, ({ data }: { data: { state: unknown } }) =>
        emit('ready', data.state === TYPES.NET_STATE_CONNECTED && sdk.isReady()),
      )
      sdk.on(EVENT.KICKED_OUT, () => emit('kickedOut', undefined))
      await sdk.login({ userID, userSig })
    },
    close() {
      gone = gone.then(() => sdk?.destroy()).catch(() => {})
    },
    conversations: async () => (await sdk.getConversationList()).data.conversationList.map(conversationOf),
    conversation: async (id) => conversationOf((await sdk.getConversationProfile(id)).data.conversation),
    markRead: (conversationID) => sdk.setMessageRead({ conversationID }),
    async history(conversationID, nextReqMessageID) {
      const { data } = await sdk.getMessageList({ conversationID, nextReqMessageID })
      return { messages: data.messageList.map(messageOf), next: data.isCompleted ? undefined : data.nextReqMessageID }
    },
    async send(message, file, onProgress) {
      const again = tried.get(message.ID)
      const made = again ?? create(message, file, onProgress)
      tried.set(message.ID, made)
      const { data } = await (again ? sdk.resendMessage(made) : sdk.sendMessage(made))
      tried.delete(message.ID)
      return messageOf(data.message)
    },
  }
}
