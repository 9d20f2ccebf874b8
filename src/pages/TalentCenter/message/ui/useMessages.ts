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

  const newOnes = (messages: ChatMessage[]) =>
    messages.filter(({ ID }) => arrived.value.every((message) => message.ID !== ID))
  /** After a lost connection, older messages can arrive after newer ones. */
  const byTime = (messages: ChatMessage[]) => messages.sort((a, b) => a.time - b.time)
  onChat('messages', (messages) => {
    const here = messages.filter((message) => message.conversationID === conversationID)
    arrived.value = byTime([...arrived.value, ...newOnes(here)])
  })
  function markRead(ids: string[]) {
    for (const message of arrived.value) if (ids.includes(message.ID)) message.isPeerRead = true
  }
  onChat('read', markRead)
  // The answer to a message can get lost. And after a restart, reading a photo takes longer than loading the history.
  watch([arrived, () => outbox.length], () => removeArrived(arrived.value))

  /** Adds what was missed while offline. If there is a gap before that, the older rows load again on scrolling. */
  async function loadNewest() {
    const { messages, next: position } = await chat().history(conversationID)
    const missed = newOnes(messages)
    const [oldest] = messages
    const mayLackOlder = missed[0] === oldest
    if (!hasLoaded.value || next.value === '' || mayLackOlder) {
      if (position && oldest) arrived.value = arrived.value.filter(({ time }) => time >= oldest.time)
      next.value = position
    }
    // The missed ones come last: an answer can have the same second as its question.
    arrived.value = byTime([...arrived.value, ...missed])
    markRead(messages.flatMap(({ ID, isPeerRead }) => (isPeerRead ? [ID] : [])))
    if (hasLoaded.value) publishMessages(missed)
    hasLoaded.value = true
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
    arrived.value = byTime([...newOnes(page.messages), ...arrived.value])
    next.value = page.next
  }

  const waiting = computed(() =>
    outbox.filter(({ message }) => message.conversationID === conversationID && message.from === ownId()),
  )
  return reactive({ arrived, waiting, hasLoaded, next, loadOlder })
}

export type Messages = ReturnType<typeof useMessages>
