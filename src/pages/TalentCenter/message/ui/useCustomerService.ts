import { watch, type Ref } from 'vue'
import { TIMApi } from '@/api/messaging'
import { onChat, type ChatMessage, type CustomPayload } from '@/platform/messaging'
import { getTokenStorage, updateTokenStorage } from '@/utils/chat/TIMTokenStorage'
import { $http, isOK, quietly } from '@/utils/request'
import { onSent, send } from './outbox'

/** Customer service in a group. It continues after the user leaves the page, because of its timer. */
interface Service {
  groupId: string
  /** Staff answer instead of the robot. */
  manual: boolean
  /** The name of the robot. */
  alias: string | null
  staff?: string
  timer?: ReturnType<typeof setTimeout>
}
const services = new Map<string, Service>()

interface SystemLine {
  serviceId?: string
  isServer?: boolean
  /** The staff have ended the service. */
  ends?: boolean
}
function systemLine({ type, payload }: ChatMessage): SystemLine {
  const { data, description, extension } = payload as CustomPayload
  if (type !== 'TIMCustomElem' || data !== 'send_system_info') return {}
  try {
    return { ...JSON.parse(extension), ends: description === 'endservice' }
  } catch {
    return {}
  }
}

function stopTimer(service: Service) {
  clearTimeout(service.timer)
  service.timer = undefined
}

onChat('messages', (messages) => {
  for (const message of messages) {
    const service = services.get(message.conversationID)
    const { ends, isServer } = systemLine(message)
    if (!service || !ends) continue
    stopTimer(service)
    service.manual = !!isServer
  }
})

/** Tells the user, and removes the staff from the group. */
function endService({ groupId, staff }: Service) {
  const extension = JSON.stringify({ txt: '会话已超时  结束会话' })
  const payload = { data: 'send_system_info', description: '', extension }
  void send(`GROUP${groupId}`, { type: 'TIMCustomElem', payload })
  if (!staff) return
  const leaving = { groupId, memberToDelAccount: [staff] }
  $http.post(TIMApi.deleteGroupMember, leaving, { ...quietly, reports: false }).catch(console.debug)
}

/** Ends the service when the user writes nothing for a while. */
function restartTimer(service: Service) {
  const { userID, timeoutPeriod } = getTokenStorage()?.userInfo ?? {}
  stopTimer(service)
  if (!timeoutPeriod) return
  service.timer = setTimeout(() => {
    service.timer = undefined
    // Another user may have signed in.
    if (getTokenStorage()?.userInfo.userID === userID) endService(service)
  }, timeoutPeriod)
}

/** Sends each text to a robot, until it hands over to the staff. */
async function handleText(service: Service, msg: string) {
  // The timer may be from an earlier visit.
  if (service.manual || service.timer) restartTimer(service)
  if (service.manual) return
  const sent = { groupId: service.groupId, alias: service.alias, msg }
  const answer = await $http.query(TIMApi.msgToRobot, sent, quietly).catch(() => undefined)
  if (!isOK(answer) || answer.data?.code !== 200) return
  const dialog = answer.data.data?.payload?.directives?.[0]?.payload?.dialog
  if (!dialog) return
  service.manual = !!dialog.manualCustomerService
  if (service.manual) restartTimer(service)
}
onSent(({ conversationID, type, payload }) => {
  const service = services.get(conversationID)
  if (service && type === 'TIMTextElem') void handleText(service, payload.text)
})

/** Starts customer service for a group. */
export function useCustomerService(conversationID: string, messages: Ref<ChatMessage[]>) {
  const groupId = conversationID.slice('GROUP'.length)
  const service = services.get(conversationID) ?? { groupId, manual: false, alias: null }
  services.set(conversationID, service)
  service.manual = false
  const session = getTokenStorage()?.userInfo
  if (session?.groupId === groupId) service.alias = session.alias
  updateTokenStorage({ groupId, alias: service.alias })

  // The newest message with an id counts, even if older ones load later.
  watch(
    () => messages.value.map(systemLine).findLast(({ serviceId }) => serviceId)?.serviceId,
    (serviceId) => {
      if (!serviceId) return
      service.staff = serviceId
      updateTokenStorage({ serviceId })
    },
    { immediate: true },
  )
}
