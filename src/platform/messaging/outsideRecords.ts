import type { Conversation as TheirConversation, Message } from '@tencentcloud/chat'
import type { ChatMessage, Conversation } from './types'

/** The SDK goes on changing its own records; what is told here stays as it was told. */
const copy =
  <T>(fields: string) =>
  (record: object) =>
    Object.fromEntries(fields.split(' ').map((name) => [name, record[name as never]])) as T
const fieldsOf = copy<ChatMessage>('type payload conversationID conversationType flow from time nick avatar isPeerRead')
const recordOf = copy<Conversation>('conversationID type unreadCount remark userProfile groupProfile')

/** One's own keep the ID that they were written under: one whose answer was lost is known again in the history. */
export const sentAs = (ID: string) => JSON.stringify({ sentAs: ID })
export const idOf = ({ ID, flow, cloudCustomData }: Message) =>
  (flow === 'out' && /"sentAs":"([^"]+)"/.exec(cloudCustomData)?.[1]) || ID
export const messageOf = (message: Message): ChatMessage => ({ ...fieldsOf(message), ID: idOf(message) })
/** Without those that were taken back. */
export const messagesOf = (messages: Message[]) => messages.filter(({ isRevoked }) => !isRevoked).map(messageOf)

/** The last message of a new group is an empty record. */
export function conversationOf(conversation: TheirConversation): Conversation {
  const { lastMessage: last } = conversation
  return { ...recordOf(conversation), lastMessage: last?.payload && !last.isRevoked ? last : undefined }
}
