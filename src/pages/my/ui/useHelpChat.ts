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
  avatar?: string
  text?: string
  image?: string
  state?: 'sending' | 'failed'
  /** Written since the page was opened. */
  fresh?: boolean
}

/** The talk with customer service belongs to the phone, whoever is signed in on it. */
function visitor() {
  const known = storage.get('guid')
  if (known) return known
  const made = guid()
  storage.set('guid', made)
  return made
}

function shown({ id, msgId, sendType, messageType, message, image, ...from }: ChatLogVO): HelpMessage {
  const own = sendType !== 1
  return {
    id: String(msgId ?? id),
    own,
    avatar: own ? from.userAvatar : from.customerAvatar,
    text: messageType === 1 ? '' : message,
    image: messageType === 1 ? message : image,
  }
}

export function useHelpChat() {
  const { userId, userInfo } = useSession()
  const visitorId = visitor()
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  /** By their ids, for what was said meanwhile comes both ways. */
  const said = reactive(new Map<string, HelpMessage>())
  const put = (message: HelpMessage) => said.set(message.id, message)

  /** A line may die unseen: what was handed to it, and the service does not know, goes once more. */
  async function getHistoryData() {
    const handed = [...said.values()].filter(({ fresh, state }) => fresh && !state)
    const answer = await $http.get(UserCenter.messageLog, { visitorId }, { load: false }).catch(() => undefined)
    state.value = isOK(answer) ? 'ready' : 'failed'
    if (!isOK(answer)) return
    const fresh = [...said.values()].filter((message) => message.fresh)
    said.clear()
    for (const row of rowsOf<ChatLogVO>(answer.data)) if (recordOf(row)) put(shown(row))
    const lost = handed.filter(({ id }) => !said.has(id))
    // They stay behind what the service has.
    for (const message of fresh) if (message.state || !said.has(message.id)) put(message)
    for (const message of lost) void say(message)
  }

  const line = chatSocket(
    { userId: userId || undefined, visitorId, parentId: '0' },
    (frame) => put(shown({ ...frame, sendType: 1 })),
    getHistoryData,
  )
  void getHistoryData()
  onScopeDispose(line.close)

  async function say(message: HelpMessage) {
    put({ ...message, state: 'sending' })
    const frame: ChatFrameVO = {
      avatar: userInfo.avatar,
      userId: userId || undefined,
      visitorId,
      customerId: line.customerId(),
      msgId: message.id,
      message: message.text ?? '',
      image: message.image ?? '',
      ...(message.image && { imgStatus: 0, percent: 100 }),
      isLoad: 'loading',
    }
    await line.send(frame)
    put({ ...message, state: undefined })
  }
  const begin = (part: Pick<HelpMessage, 'text' | 'image'>): HelpMessage => {
    const message = {
      id: guid(16),
      own: true,
      fresh: true,
      avatar: userInfo.avatar,
      state: 'sending' as const,
      ...part,
    }
    put(message)
    return message
  }

  async function sendPicture(file: File) {
    const message = begin({ image: URL.createObjectURL(file) })
    const options = { files: [file], load: false, isPrompt: false }
    const answer = await $http.urlFileUpload($api.putFile, options).catch(() => undefined)
    if (isOK(answer) && answer.data?.link) await say({ ...message, image: answer.data.link })
    else put({ ...message, state: 'failed' })
  }

  return {
    state,
    messages: computed(() => [...said.values()]),
    line: line.state,
    load: getHistoryData,
    send: (text: string) => say(begin({ text })),
    sendPictures: (files: File[]) => Promise.all(files.map(sendPicture)),
  }
}
