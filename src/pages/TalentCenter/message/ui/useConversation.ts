import { shallowRef, watch } from 'vue'
import { chat, chatReady, onChat, type Conversation } from '@/platform/messaging'
import { onShow, usePage } from '@/platform/pages'

/** An open conversation. Marks its messages as read while the user can see them. */
export function useConversation(conversationID: string) {
  const conversation = shallowRef<Conversation>()
  const { visible } = usePage()

  const load = () =>
    chat()
      .conversation(conversationID)
      .then((record) => (conversation.value = record), console.debug)
  function read() {
    const isVisible = visible.value && document.visibilityState === 'visible'
    if (chatReady.value && isVisible) chat().markRead(conversationID).catch(console.debug)
  }
  watch(chatReady, (ready) => ready && load(), { immediate: true })
  watch(chatReady, read)
  onShow(read)
  onChat('messages', (messages) => {
    const here = messages.filter((message) => message.conversationID === conversationID)
    if (here.some(({ type }) => type === 'TIMGroupTipElem')) void load()
  })
  // Also after each message. Names of groups and what is unread may come with the list only.
  onChat('conversations', (list) => {
    const listed = list.find((one) => one.conversationID === conversationID)
    if (!listed) return
    conversation.value = listed
    if (listed.unreadCount) read()
  })
  return conversation
}
