import { computed, ref, watch } from 'vue'
import { Consulting } from '@/api/consulting'
import type { RoomMessageVO } from '@/api/types'
import { hasFields, newestRows, sendNew } from '@/composables/actions/sendNew'
import { usePagedList } from '@/composables/lists/usePagedList'
import { keep, keepState, onShow } from '@/platform/pages'
import { useSession } from '@/store/session'
import { $http, isOK, quietly, toastNetworkError } from '@/utils/request'

export type Query = { id: string; roomStatus: string; lawyered: string }

/** The messages of a room, in the service's order. The service doesn't push new ones. */
export function useConsultingRoom({ id: roomId, roomStatus, lawyered }: Partial<Query>) {
  const room = { roomId, pages: 1, roomStatus, lawyered }
  const list = usePagedList((page) => $http.get(Consulting.messages, { ...page, ...room }, quietly), {
    size: 9999,
    auto: false,
  })
  onShow(list.refresh)
  async function loadOlder() {
    await list.more()
    if (list.failed) throw new Error('no older messages')
  }

  /** A text on its way to the service. It comes back to the input if it was not sent, also after a reload. */
  const underway = ref('')
  const session = useSession()

  /** Newest first, like the list. */
  const sent = ref<RoomMessageVO[]>([])
  const messages = computed(() => {
    // Sending moves the service's pages on, so that the next page repeats rows. The map drops them.
    const listed = new Map(list.rows.map((message) => [message.id, message]))
    const rows = [...sent.value.filter(({ id }) => !listed.has(id)), ...listed.values()].reverse()
    const author = { oneself: true, realName: session.realName, avatar: session.userInfo.avatar }
    if (underway.value) rows.push({ id: '', contentType: 1, content: underway.value, ...author })
    return rows
  })

  const text = ref('')
  text.value = keep(() => underway.value + text.value) ?? ''
  /** A text that stays in the input is the same message. The same words later are a new one. */
  const typedAt = keepState(ref(0))
  watch(text, (typed) => typed && (typedAt.value = Date.now()), { flush: 'sync' })
  const sendOnce = sendNew({
    rows: () => newestRows(Consulting.messages, room),
    matches: (row, { content, contentType }: Pick<RoomMessageVO, 'content' | 'contentType'>) =>
      !!row.oneself && hasFields(row, { content, contentType }),
    about: ({ content }) => `${typedAt.value} ${content}`,
  })
  /** Resolves to false when the message was not sent. */
  async function send(contentType: 1 | 2, content: string) {
    const sending = sendOnce({ content, contentType }, (sent) => $http.post(Consulting.send, { ...sent, roomId }))
    // The other side may have written, too. After a lost answer, the list shows whether the message arrived.
    void sending.then(list.refresh, list.refresh)
    const answer = await sending
    if (!isOK(answer)) return false
    const message = answer.data ?? answer.found
    if (message) sent.value.unshift(message)
    return true
  }

  /** The text leaves the input at once, so that the user can type on. */
  async function sendText() {
    if (!text.value.trim()) return
    const sentAt = typedAt.value
    underway.value = text.value
    const sending = send(1, underway.value)
    text.value = ''
    if (!(await sending.catch(toastNetworkError))) {
      text.value = underway.value + text.value
      typedAt.value = sentAt
    }
    underway.value = ''
  }

  return { list, loadOlder, messages, text, send, sendText }
}
