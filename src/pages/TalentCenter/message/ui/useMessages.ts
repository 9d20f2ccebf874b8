import { computed, reactive, ref, watch } from 'vue'
import { chat, chatReady, onChat, type ChatMessage } from '@/platform/messaging'
import { outbox, ownId, settle } from './outbox'

/** The messages of a conversation, oldest first, as they come, change and wait to be sent. */
export function useMessages(conversationID: string) {
  const arrived = ref<ChatMessage[]>([])
  /** Asks for what lies before them, as long as there is more. */
  const next = ref<string>()
  const asked = ref(false)

  /** New ones at the end, known ones in their place. */
  function take(messages: ChatMessage[]) {
    settle(messages)
    for (const message of messages) {
      const at = arrived.value.findIndex(({ ID }) => ID === message.ID)
      if (at < 0) arrived.value.push(message)
      else arrived.value[at] = message
    }
  }
  onChat('messages', (messages) => take(messages.filter((message) => message.conversationID === conversationID)))

  /** After each connection: what came meanwhile joins the rest, or takes its place when there is a gap between them. */
  async function renew() {
    const page = await chat().history(conversationID)
    const known = new Set(arrived.value.map(({ ID }) => ID))
    if (!page.messages.some(({ ID }) => known.has(ID))) {
      arrived.value = []
      next.value = page.next
    }
    take(page.messages)
    asked.value = true
  }
  // A lost connection comes back as a new one.
  watch(chatReady, (ready) => ready && renew().catch(() => (asked.value = true)), { immediate: true })

  async function older() {
    const from = next.value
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
