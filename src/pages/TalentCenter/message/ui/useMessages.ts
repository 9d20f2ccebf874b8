import { computed, reactive, ref, watch } from 'vue'
import { chat, chatReady, chatUser, onChat, publishMessages, type ChatMessage } from '@/platform/messaging'
import { outbox, ownId, removeArrived } from './outbox'

/** The messages of a conversation, oldest first, and those that are being sent. */
export function useMessages(conversationID: string) {
  const arrived = ref<ChatMessage[]>([])
  /** The position for loading older messages; undefined at the beginning, empty to load the newest ones. */
  const next = ref<string>()
  /** The first request has ended, even if it failed. */
  const hasLoaded = ref(false)

  const indexOf = (ID?: string) => arrived.value.findIndex((message) => message.ID === ID)
  onChat('messages', (messages) => {
    removeArrived(messages)
    const here = messages.filter((message) => message.conversationID === conversationID)
    arrived.value.push(...here.filter(({ ID }) => indexOf(ID) < 0))
  })
  function markRead(ids: string[]) {
    for (const message of arrived.value) if (ids.includes(message.ID)) message.isPeerRead = true
  }
  onChat('read', markRead)

  /** Merges the newest page into the rows. If there is a gap, the older rows are removed and load again on scrolling. */
  async function loadNewest() {
    const page = await chat().history(conversationID)
    removeArrived(page.messages)
    const known = new Map(arrived.value.map((message) => [message.ID, message]))
    const missed = hasLoaded.value ? page.messages.filter(({ ID }) => !known.has(ID)) : []
    // Keeps existing rows, whose pictures are already loaded.
    const rows = page.messages.map((message) => known.get(message.ID) ?? message)
    const start = indexOf(rows[0]?.ID)
    const newest = rows.at(-1)?.time ?? 0
    const newer = arrived.value.filter((message) => message.time >= newest && !rows.includes(message))
    arrived.value = [...arrived.value.slice(0, Math.max(0, start)), ...rows, ...newer]
    markRead(page.messages.flatMap(({ ID, isPeerRead }) => (isPeerRead ? [ID] : [])))
    if (start < 0) next.value = page.next
    hasLoaded.value = true
    publishMessages(missed)
  }
  /** Lets the list try again, unless the connection is lost: the next one loads the messages. */
  function allowRetry() {
    if (!chatReady.value) return
    next.value ??= ''
    hasLoaded.value = true
  }
  watch(chatReady, (ready) => ready && loadNewest().catch(allowRetry), { immediate: true })
  // Another user may have signed in.
  watch(chatUser, (user) => {
    if (!user) return
    arrived.value = []
    next.value = undefined
    hasLoaded.value = false
  })

  async function loadOlder() {
    const from = next.value
    if (!from) return loadNewest()
    const page = await chat().history(conversationID, from)
    if (from !== next.value) return
    // After a return, the service may begin anew with the newest.
    arrived.value.unshift(...page.messages.filter(({ ID }) => indexOf(ID) < 0))
    next.value = page.next
  }

  const waiting = computed(() =>
    outbox.filter(({ message }) => message.conversationID === conversationID && message.from === ownId()),
  )
  return reactive({ arrived, waiting, hasLoaded, next, loadOlder })
}

export type Messages = ReturnType<typeof useMessages>
