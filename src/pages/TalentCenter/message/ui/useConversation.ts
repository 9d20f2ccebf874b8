import { shallowRef, watch } from 'vue'
import { chat, chatReady, onChat, type Conversation } from '@/platform/messaging'
import { onShow, usePage } from '@/platform/pages'

/** The record of an open conversation. What comes while it is looked at counts as read. */
export function useConversation(conversationID: string) {
  const conversation = shallowRef<Conversation>()
  const { visible } = usePage()

  const load = async () => (conversation.value = await chat().conversation(conversationID))
  function read() {
    const looking = visible.value && document.visibilityState === 'visible'
    if (chatReady.value && looking) chat().markRead(conversationID).catch(console.debug)
  }

  watch(
    chatReady,
    (ready) => {
      if (!ready) return
      load().catch(console.debug)
      read()
    },
    { immediate: true },
  )
  onShow(read)
  onChat('messages', (messages) => {
    const here = messages.filter((message) => message.conversationID === conversationID)
    if (here.some(({ flow }) => flow === 'in')) read()
    if (here.some(({ type }) => type === 'TIMGroupTipElem')) load().catch(console.debug)
  })
  return conversation
}
