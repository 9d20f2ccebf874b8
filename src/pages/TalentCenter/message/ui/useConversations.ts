import { ref, watch } from 'vue'
import { chat, chatReady, chatUser, onChat, type Conversation } from '@/platform/messaging'

export function useConversations() {
  const conversationList = ref<Conversation[]>()
  const failed = ref(false)

  async function load() {
    failed.value = false
    try {
      conversationList.value = (await chat().conversations()) ?? conversationList.value
    } catch {
      // While offline, the next connection loads them again.
      failed.value = chatReady.value
    }
  }
  watch(chatReady, (ready) => ready && load(), { immediate: true })
  onChat('conversations', (list) => (conversationList.value = list))
  // Another user may have signed in.
  watch(chatUser, (user) => user && (conversationList.value = undefined))

  return { conversationList, failed, load }
}
