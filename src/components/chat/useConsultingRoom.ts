import { computed, ref } from 'vue'
import { Consulting } from '@/api/consulting'
import type { RoomMessageVO } from '@/api/types'
import { $http, isOK } from '@/utils/request'
import { usePagedList } from '@/composables/lists/usePagedList'

/** The messages of a room of the service. Nothing comes by itself: they are what was there at first, and what is sent. */
export function useConsultingRoom({ id: roomId, roomStatus, lawyered }: Record<string, string>) {
  const list = usePagedList(
    (page) => $http.get(Consulting.messages, { ...page, roomId, pages: 1, roomStatus, lawyered }),
    { size: 9999, end: 'pages' },
  )
  async function older() {
    await list.more()
    if (list.failed) throw new Error('no older messages')
  }

  const sent = ref<RoomMessageVO[]>([])
  const messages = computed(() => {
    // What is sent moves the service's pages on: a later one begins with rows that are here already.
    const newestFirst = new Map([...sent.value, ...list.rows].map((message) => [message.id, message]))
    return [...newestFirst.values()].reverse()
  })

  /** Resolves with whether it went. */
  async function send(contentType: 1 | 2, content: string) {
    const answer = await $http.post(Consulting.send, { content, contentType, roomId })
    if (!isOK(answer) || !answer.data) return false
    sent.value.unshift(answer.data)
    return true
  }

  return { list, older, messages, send }
}
