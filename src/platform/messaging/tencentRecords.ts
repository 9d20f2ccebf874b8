import type { Conversation as TheirConversation, Message } from '@tencentcloud/chat'
import type { ChatMessage, Conversation } from './types'

/** Copies the fields, because the SDK keeps changing its own records. */
const copy =
  <T>(fields: string) =>
  (record: object) =>
    Object.fromEntries(fields.split(' ').map((name) => [name, record[name as never]])) as T
const fieldsOf = copy<ChatMessage>('type payload conversationID conversationType flow from time nick avatar isPeerRead')
const recordOf = copy<Conversation>('conversationID type unreadCount remark userProfile groupProfile')

/** Keeps the app's own ID of a sent message, to recognise it when the answer was lost, and when it was sent again. */
export const sentAs = (ID: string) => JSON.stringify({ sentAs: ID })
export function idOf({ ID, flow, from, cloudCustomData }: Message) {
  const own = /"sentAs":"([^"]+)"/.exec(cloudCustomData)?.[1]
  // Others could send an ID of the user's.
  return own ? (flow === 'out' ? own : `${from}/${own}`) : ID
}
export const messageOf = (message: Message): ChatMessage => ({ ...fieldsOf(message), ID: idOf(message) })
/** Leaves out recalled messages, those that the SDK keeps though they were never sent, and copies. */
export function messagesOf(messages: Message[]) {
  const sent = messages.filter(({ isRevoked, status }) => !isRevoked && status === 'success').map(messageOf)
  // The first copy stands above the answers to it.
  return sent.filter(({ ID }, i) => sent.findIndex((message) => message.ID === ID) === i)
}

/** A new group has an empty record as its last message. */
export function conversationOf(conversation: TheirConversation): Conversation {
  const { lastMessage: last } = conversation
  return { ...recordOf(conversation), lastMessage: last?.payload && !last.isRevoked ? last : undefined }
}
