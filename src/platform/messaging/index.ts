import { getCurrentScope, onScopeDispose, ref, watch } from 'vue'
import { inTime } from './inTime'
import type { ChatClient, ChatEvents, ChatMessage, Identity } from './types'

export type * from './types'

/** Whose chat it is; the empty text while nobody is signed in. */
export const chatUser = ref('')
/** False while the connection is sought. */
export const chatReady = ref(false)

type Handler<E extends keyof ChatEvents> = (data: ChatEvents[E]) => void
const handlers = new Map<keyof ChatEvents, Set<Handler<never>>>()

/** Subscribes for as long as the component lives, whichever client is in force; outside of one for good. */
export function onChat<E extends keyof ChatEvents>(event: E, handler: Handler<E>) {
  const all = handlers.get(event) ?? new Set()
  handlers.set(event, all.add(handler))
  if (getCurrentScope()) onScopeDispose(() => all.delete(handler))
}

function emit<E extends keyof ChatEvents>(event: E, data: ChatEvents[E]) {
  if (event === 'ready') chatReady.value = data as boolean
  if (event === 'kickedOut') leaveChat()
  for (const handler of handlers.get(event) ?? []) (handler as Handler<E>)(data)
}

let client: ChatClient | undefined
let wanted: Identity | undefined
const sending = new Set<Promise<unknown>>()

/**
 * Signs in with a new client. The old one goes when the new one is there, and when it has sent what is on its way:
 * coming back from the camera is a return to the foreground.
 */
export async function enterChat(identity: Identity) {
  wanted = identity
  const { openClient } = await (identity.SDKAppID ? import('./outside') : import('./socket'))
  while (sending.size) await Promise.allSettled(sending)
  if (wanted !== identity) return
  client?.close()
  chatReady.value = false
  chatUser.value = identity.userID
  const own: ChatClient = openClient(identity, (event, data) => own === client && emit(event, data))
  client = own
  await own.login()
}

export function leaveChat() {
  client?.close()
  client = wanted = undefined
  sending.clear()
  chatReady.value = false
  chatUser.value = ''
}

/** The client in force. */
export function chat(): ChatClient {
  if (!client) throw new Error('not signed in to chat')
  return client
}

const connected = () => new Promise<void>((resolve) => watch(chatReady, () => resolve(), { once: true }))

export async function sendMessage(message: ChatMessage, file?: File, onProgress?: (part: number) => void) {
  if (!chatReady.value) await inTime(connected())
  if (chatUser.value !== message.from) throw new Error('written by another user')
  const sent = chat().send(message, file, onProgress)
  sending.add(sent)
  try {
    return await sent
  } finally {
    sending.delete(sent)
  }
}

/** One's own messages, and those that came while there was no connection, reach their readers as the others do. */
export const tellMessages = (messages: ChatMessage[]) => emit('messages', messages)
