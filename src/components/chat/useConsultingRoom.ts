import { computed, ref } from 'vue'
import { Consulting } from '@/api/consulting'
import type { RoomMessageVO } from '@/api/types'
import { hasFields, newestRows, sendNew } from '@/composables/actions/sendNew'
import { usePagedList } from '@/composables/lists/usePagedList'
import { $http, isOK } from '@/utils/request'

/** The room that a page was opened with. */
export type Query = { id: string; roomStatus: string; lawyered: string }

/** The messages of a room of the service. Nothing comes by itself: they are what was there at first, and what is sent. */
export function useConsultingRoom({ id: roomId, roomStatus, lawyered }: Partial<Query>) {
  const room = { roomId, pages: 1, roomStatus, lawyered }
  const list = usePagedList((page) => $http.get(Consulting.messages, { ...page, ...room }), {
    size: 9999,
    end: 'pages',
  })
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

  const sendOnce = sendNew({
    rows: () => newestRows(Consulting.messages, room),
    is: (row, { content, contentType }: Pick<RoomMessageVO, 'content' | 'contentType'>) =>
      !!row.oneself && hasFields(row, { content, contentType }),
    about: ({ content }) => content,
  })
  /** Resolves with whether it went. */
  async function send(contentType: 1 | 2, content: string) {
    const answer = await sendOnce({ content, contentType }, (sent) => $http.post(Consulting.send, { ...sent, roomId }))
    const message = answer?.data ?? answer?.found
    // Somebody who sends nothing again sees what is there.
    if (!answer) void list.refresh()
    if (!isOK(answer) || !message) return false
    sent.value.unshift(message)
    return true
  }

  return { list, older, messages, send }
}
