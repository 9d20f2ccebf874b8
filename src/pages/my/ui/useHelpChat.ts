import { computed, onScopeDispose, reactive, ref } from 'vue'
import { $api } from '@/api/global'
import { UserCenter, type ChatFrameVO, type ChatLogVO } from '@/api/userCenter'
import { storage } from '@/platform/storage'
import { useSession } from '@/store/session'
import { $http, isOK, recordOf, rowsOf } from '@/utils/request'
import { guid } from '@/utils/tool'
import { chatSocket } from './chatSocket'

interface HelpMessage {
  id: string
  own: boolean
  name?: string
  avatar?: string
  text?: string
  image?: string
  state?: 'sending' | 'failed'
  /** The uploaded part of a picture. */
  progress?: number
  read?: boolean
  /** Written since the page was opened. */
  isNew?: boolean
}

/** The conversation belongs to the device, not to an account. */
function getVisitorId() {
  const saved = storage.get('guid')
  if (saved) return saved
  const created = guid()
  storage.set('guid', created)
  return created
}

function toMessage({ id, msgId, sendType, messageType, message, image, ...from }: ChatLogVO): HelpMessage {
  const own = sendType !== 1
  return {
    id: String(msgId || id),
    own,
    name: from.userName,
    read: !!Number(from.read),
    avatar: own ? from.userAvatar : from.customerAvatar,
    text: messageType === 1 ? '' : message,
    image: messageType === 1 ? message : image,
  }
}

export function useHelpChat() {
  const { userId, userInfo } = useSession()
  const visitorId = getVisitorId()
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  /** By id, because history and connection may deliver the same message. */
  const messages = reactive(new Map<string, HelpMessage>())
  const setMessage = (message: HelpMessage) => messages.set(message.id, message)

  /** Messages may be lost when the connection breaks. Those missing in the service's history are sent again. */
  async function getHistoryData() {
    const sent = [...messages.values()].filter(({ isNew, state }) => isNew && !state)
    const answer = await $http.get(UserCenter.messageLog, { visitorId }, { load: false }).catch(() => undefined)
    state.value = isOK(answer) ? 'ready' : 'failed'
    if (!isOK(answer)) return
    const newMessages = [...messages.values()].filter((message) => message.isNew)
    messages.clear()
    for (const row of rowsOf<ChatLogVO>(answer.data)) if (recordOf(row)) setMessage(toMessage(row))
    const lost = sent.filter(({ id }) => !messages.has(id))
    // Newer messages come after the history.
    for (const message of newMessages) if (message.state || !messages.has(message.id)) setMessage(message)
    for (const message of lost) void sendMessage(message)
  }

  const socket = chatSocket(
    { userId: userId || undefined, visitorId, parentId: '0' },
    (frame) => {
      // Whoever answers has read what was sent before.
      for (const message of messages.values()) message.read ||= !message.state
      setMessage(toMessage({ ...frame, sendType: 1 }))
    },
    getHistoryData,
  )
  void getHistoryData()
  onScopeDispose(socket.close)

  async function sendMessage(message: HelpMessage) {
    setMessage({ ...message, state: 'sending' })
    const frame: ChatFrameVO = {
      avatar: userInfo.avatar,
      userId: userId || undefined,
      visitorId,
      customerId: socket.customerId(),
      msgId: message.id,
      message: message.text ?? '',
      image: message.image ?? '',
      ...(message.image && { imgStatus: 0, percent: 100 }),
      isLoad: 'loading',
    }
    await socket.send(frame)
    setMessage({ ...message, state: undefined })
  }
  const newMessage = (part: Pick<HelpMessage, 'text' | 'image'>): HelpMessage => {
    const message = {
      id: guid(16),
      own: true,
      isNew: true,
      avatar: userInfo.avatar,
      state: 'sending' as const,
      ...part,
    }
    setMessage(message)
    return message
  }

  async function sendPictures(files: File[]) {
    const pictures = files.map((file) => [file, newMessage({ image: URL.createObjectURL(file) })] as const)
    // One by one, so that they also arrive in this order.
    for (const [file, message] of pictures) {
      const onProgress = (progress: number) => setMessage({ ...message, progress })
      const options = { files: [file], load: false, isPrompt: false, onProgress }
      const answer = await $http.urlFileUpload($api.putFile, options).catch(() => undefined)
      if (isOK(answer) && answer.data?.link) await sendMessage({ ...message, image: answer.data.link })
      else setMessage({ ...message, state: 'failed' })
    }
  }

  return {
    state,
    messages: computed(() => [...messages.values()]),
    connection: socket.state,
    load: getHistoryData,
    send: (text: string) => sendMessage(newMessage({ text })),
    sendPictures,
  }
}
