import { shallowRef, watch } from 'vue'
import { onForeground } from '@/platform/foreground'
import { chat, chatReady, onChat, type Conversation } from '@/platform/messaging'
import { usePage } from '@/platform/pages'

/** The record of an open conversation. What comes while it is looked at counts as read. */
export function useConversation(conversationID: string) {
  const conversation = shallowRef<Conversation>()
  const { visible } = usePage()

  const load = () =>
    chat()
      .conversation(conversationID)
      .then((record) => (conversation.value = record), console.debug)
  function read() {
    const looking = visible.value && document.visibilityState === 'visible'
    if (chatReady.value && looking) chat().markRead(conversationID).catch(console.debug)
  }
  watch(chatReady, (ready) => ready && load(), { immediate: true })
  watch([chatReady, visible], read, { immediate: true })
  onForeground(read)
  onChat('messages', (messages) => {
    const here = messages.filter((message) => message.conversationID === conversationID)
    if (here.some(({ flow }) => flow === 'in')) read()
    if (here.some(({ type }) => type === 'TIMGroupTipElem')) void load()
  })
  return conversation
}
