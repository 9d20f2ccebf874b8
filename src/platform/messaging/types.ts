// Names and values are those of Tencent Cloud Chat.

export type ConversationType = 'C2C' | 'GROUP' | '@TIM#SYSTEM'

export interface CustomPayload {
  /** The kind of message, or a call signal. */
  data: string
  description: string
  /** Usually JSON. */
  extension: string
}

export interface Payloads {
  TIMTextElem: { text: string }
  /** The original, perhaps followed by smaller sizes. */
  TIMImageElem: { imageInfoArray: { url: string }[] }
  TIMVideoFileElem: { videoUrl: string; thumbUrl?: string }
  TIMSoundElem: { url: string; second: number }
  TIMFileElem: { fileName: string; fileUrl: string; fileSize: number }
  TIMFaceElem: { data: string }
  TIMCustomElem: CustomPayload
  TIMGroupTipElem: { operationType: number; userIDList?: string[] }
  TIMGroupSystemNoticeElem: { operationType: number; groupProfile?: { name?: string }; userDefinedField?: string }
}
export type MessageType = keyof Payloads

interface Envelope {
  ID: string
  conversationID: string
  conversationType: ConversationType
  /** 'out' for the user's own messages. */
  flow: 'in' | 'out'
  from: string
  /** In seconds. */
  time: number
  nick?: string
  avatar?: string
  isPeerRead?: boolean
}
export type MessageOf<T extends MessageType> = Envelope & { type: T; payload: Payloads[T] }
export type ChatMessage = { [T in MessageType]: MessageOf<T> }[MessageType]

export interface Conversation {
  conversationID: string
  type: ConversationType
  unreadCount: number
  remark?: string
  userProfile?: { userID: string; nick?: string; avatar?: string }
  groupProfile?: { groupID: string; name?: string; avatar?: string; memberCount?: number }
  lastMessage?: Pick<ChatMessage, 'type' | 'payload'> & { lastTime: number }
}

export interface History {
  /** Oldest first. */
  messages: ChatMessage[]
  /** Pass it to `history` to get older messages; undefined when there are none. */
  next?: string
}

export interface Identity {
  /** The app's id at Tencent; 0 for the stand-in service. */
  SDKAppID: number
  userID: string
  userSig: string
  /** Origin of the app's own service. */
  address: string
}

export interface ChatEvents {
  /** False while reconnecting. */
  ready: boolean
  messages: ChatMessage[]
  /** IDs of the user's messages that were read. */
  read: string[]
  /** The whole current list. */
  conversations: Conversation[]
  /** The user signed in on another device. */
  kickedOut: undefined
}
export type Emit = <E extends keyof ChatEvents>(event: E, data: ChatEvents[E]) => void

export interface ChatClient {
  login(): Promise<unknown>
  close(): void
  /** Undefined when an event will bring them. */
  conversations(): Promise<Conversation[] | undefined>
  conversation(conversationID: string): Promise<Conversation>
  markRead(conversationID: string): Promise<unknown>
  history(conversationID: string, next?: string): Promise<History>
  /** Can be repeated safely: a message with the same ID is never shown twice. */
  send(message: ChatMessage, file?: File, onProgress?: (part: number) => void): Promise<ChatMessage>
}
export type OpenClient = (identity: Identity, emit: Emit) => ChatClient
