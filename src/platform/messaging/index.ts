import { getCurrentScope, onScopeDispose, ref, watch } from 'vue'
import { withTimeout } from '../withTimeout'
import type { ChatClient, ChatEvents, ChatMessage, Identity } from './types'

export type * from './types'

/** The signed-in user's id, or the empty text. */
export const chatUser = ref('')
/** False while connecting. */
export const chatReady = ref(false)

type Handler<E extends keyof ChatEvents> = (data: ChatEvents[E]) => void
const handlers = new Map<keyof ChatEvents, Set<Handler<never>>>()

/** Listens until the component unmounts. Called outside a component, it listens forever. */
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
 * Signs in with a new client, unless the current one is sending: the app also signs in again when the user returns from
 * the camera, or from another app while a video is uploaded.
 */
export async function enterChat(identity: Identity) {
  wanted = identity
  const { openClient } = await (identity.SDKAppID ? import('./tencent') : import('./socket'))
  if (wanted !== identity || (sending.size && chatUser.value === identity.userID)) return
  client?.close()
  chatReady.value = false
  chatUser.value = identity.userID
  const next: ChatClient = openClient(identity, (event, data) => next === client && emit(event, data))
  client = next
  await next.login()
}

export function leaveChat() {
  client?.close()
  client = wanted = undefined
  sending.clear()
  chatReady.value = false
  chatUser.value = ''
}

/** The current client. */
export function chat(): ChatClient {
  if (!client) throw new Error('not signed in to chat')
  return client
}

const connected = () => new Promise<void>((resolve) => watch(chatReady, () => resolve(), { once: true }))

export async function sendMessage(message: ChatMessage, file?: File, onProgress?: (part: number) => void) {
  if (!chatReady.value) await withTimeout(connected())
  if (chatUser.value !== message.from) throw new Error('written by another user')
  const sent = chat().send(message, file, onProgress)
  sending.add(sent)
  try {
    return await sent
  } finally {
    sending.delete(sent)
  }
}

/** For the user's own messages and those missed while offline, which the client does not report. */
export const publishMessages = (messages: ChatMessage[]) => emit('messages', messages)
