import { ref, watch } from 'vue'
import { chat, chatReady, chatUser, onChat, type Conversation } from '@/platform/messaging'

/** All conversations of the user, as they change. */
export function useConversations() {
  const conversationList = ref<Conversation[]>()
  const failed = ref(false)

  async function load() {
    failed.value = false
    try {
      conversationList.value = await chat().conversations()
    } catch {
      // A lost connection comes back by itself.
      failed.value = chatReady.value
    }
  }
  watch(chatReady, (ready) => ready && load(), { immediate: true })
  onChat('conversations', (list) => (conversationList.value = list))
  // Someone else may have signed in on a page above.
  watch(chatUser, (user) => user && (conversationList.value = undefined))

  return { conversationList, failed, load }
}
