// Names and values are those of the outside messaging service.

export type ConversationType = 'C2C' | 'GROUP' | '@TIM#SYSTEM'

export interface CustomPayload {
  /** Names the kind, or holds a call signal. */
  data: string
  description: string
  /** JSON text for most kinds. */
  extension: string
}

export interface Payloads {
  TIMTextElem: { text: string }
  /** The original, and where the service made them a small one and one of middle size. */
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
  /** 'in': received, 'out': one's own. */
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
  /** Asks for what lies before them; nothing when that was all. */
  next?: string
}

export interface Identity {
  /** The application's id at the outside service; 0 where the stand-in service takes its place. */
  SDKAppID: number
  userID: string
  userSig: string
  /** Scheme and host of the app's own service. */
  address: string
}

export interface ChatEvents {
  /** Whether calls go through; false while a lost connection is sought again. */
  ready: boolean
  messages: ChatMessage[]
  /** The IDs of one's own messages that the other person has read. */
  read: string[]
  /** The whole list as it is now. */
  conversations: Conversation[]
  /** Signed in elsewhere. */
  kickedOut: undefined
}
export type Emit = <E extends keyof ChatEvents>(event: E, data: ChatEvents[E]) => void

export interface ChatClient {
  login(): Promise<unknown>
  close(): void
  conversations(): Promise<Conversation[]>
  conversation(conversationID: string): Promise<Conversation>
  markRead(conversationID: string): Promise<unknown>
  history(conversationID: string, next?: string): Promise<History>
  /** Sends a message, with the file that it is about. The same ID never arrives twice. */
  send(message: ChatMessage, file?: File, onProgress?: (part: number) => void): Promise<ChatMessage>
}
export type OpenClient = (identity: Identity, emit: Emit) => ChatClient
