import { computed, reactive, ref, watch } from 'vue'
import { chat, chatReady, chatUser, onChat, tellMessages, type ChatMessage } from '@/platform/messaging'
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
  onChat('read', (ids) => {
    for (const message of arrived.value) message.isPeerRead ||= ids.includes(message.ID)
  })

  /** The newest page lies over the end of the rows. With a gap between them, older ones are asked for anew. */
  async function renew() {
    const page = await chat().history(conversationID)
    settle(page.messages)
    const missed = asked.value ? page.messages.filter(({ ID }) => placeOf(ID) < 0) : []
    const ids = new Set(page.messages.map(({ ID }) => ID))
    const newest = page.messages.at(-1)?.time ?? 0
    const since = arrived.value.filter(({ ID, time }) => time >= newest && !ids.has(ID))
    const start = placeOf(page.messages[0]?.ID)
    arrived.value = [...arrived.value.slice(0, Math.max(0, start)), ...page.messages, ...since]
    if (start < 0) next.value = page.next
    asked.value = true
    tellMessages(missed)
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
