import { computed, reactive, ref, watch } from 'vue'
import { chat, chatReady, chatUser, onChat, publishMessages, type ChatMessage } from '@/platform/messaging'
import { outbox, ownId, settle } from './outbox'

/** The messages of a conversation, oldest first, as they come, change and wait to be sent. */
export function useMessages(conversationID: string) {
  const arrived = ref<ChatMessage[]>([])
  /** Asks for what lies before them, as long as there is more; the empty text asks for the newest. */
  const next = ref<string>()
  const asked = ref(false)

  const placeOf = (ID?: string) => arrived.value.findIndex((message) => message.ID === ID)
  onChat('messages', (messages) => {
    settle(messages)
    const here = messages.filter((message) => message.conversationID === conversationID)
    arrived.value.push(...here.filter(({ ID }) => placeOf(ID) < 0))
  })
  function markRead(ids: string[]) {
    for (const message of arrived.value) if (ids.includes(message.ID)) message.isPeerRead = true
  }
  onChat('read', markRead)

  /** The newest page lies over the end of the rows. With a gap between them, older ones are asked for anew. */
  async function renew() {
    const page = await chat().history(conversationID)
    settle(page.messages)
    const known = new Map(arrived.value.map((message) => [message.ID, message]))
    const missed = asked.value ? page.messages.filter(({ ID }) => !known.has(ID)) : []
    // Known rows stay: a picture that was sent from here need not be loaded.
    const rows = page.messages.map((message) => known.get(message.ID) ?? message)
    const start = placeOf(rows[0]?.ID)
    const newest = rows.at(-1)?.time ?? 0
    const since = arrived.value.filter((message) => message.time >= newest && !rows.includes(message))
    arrived.value = [...arrived.value.slice(0, Math.max(0, start)), ...rows, ...since]
    markRead(page.messages.flatMap(({ ID, isPeerRead }) => (isPeerRead ? [ID] : [])))
    if (start < 0) next.value = page.next
    asked.value = true
    publishMessages(missed)
  }
  /** After a refusal the list itself asks again; after a lost connection the next one does. */
  function refused() {
    if (!chatReady.value) return
    next.value ??= ''
    asked.value = true
  }
  // A lost connection comes back as a new one.
  watch(chatReady, (ready) => ready && renew().catch(refused), { immediate: true })
  // Someone else may have signed in on a page above.
  watch(chatUser, (user) => {
    if (!user) return
    arrived.value = []
    next.value = undefined
    asked.value = false
  })

  async function older() {
    const from = next.value
    if (!from) return renew()
    const page = await chat().history(conversationID, from)
    if (from !== next.value) return
    arrived.value.unshift(...page.messages)
    next.value = page.next
  }

  const waiting = computed(() =>
    outbox.filter(({ message }) => message.conversationID === conversationID && message.from === ownId()),
  )
  return reactive({ arrived, waiting, asked, next, older })
}

export type Messages = ReturnType<typeof useMessages>
