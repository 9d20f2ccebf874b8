import { watch, type Ref } from 'vue'
import { TIMApi } from '@/api/messaging'
import { onChat, type ChatMessage, type CustomPayload } from '@/platform/messaging'
import { getTokenStorage, updateTokenStorage } from '@/utils/chat/TIMTokenStorage'
import { $http, isOK, quietly } from '@/utils/request'
import { onSent, send } from './outbox'

/** One group's customer service. It outlives the group's page, for the timer does. */
interface Service {
  groupId: string
  /** A person answers, not the robot. */
  manual: boolean
  /** What the robot goes by. */
  alias: string | null
  staff?: string
  silence?: ReturnType<typeof setTimeout>
}
const services = new Map<string, Service>()

interface SystemLine {
  serviceId?: string
  isServer?: boolean
  /** The person has ended the service. */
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
  clearTimeout(service.silence)
  service.silence = undefined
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

/** Tells the user, and takes the person out of the group. */
function endService({ groupId, staff }: Service) {
  const extension = JSON.stringify({ txt: '会话已超时  结束会话' })
  const payload = { data: 'send_system_info', description: '', extension }
  void send(`GROUP${groupId}`, { type: 'TIMCustomElem', payload })
  if (!staff) return
  const leaving = { groupId, memberToDelAccount: [staff] }
  $http.post(TIMApi.deleteGroupMember, leaving, quietly).catch(console.debug)
}

/** The service ends when the user stays quiet for the time that was named at sign-in. */
function awaitSilence(service: Service) {
  const { userID, timeoutPeriod } = getTokenStorage()?.userInfo ?? {}
  stopTimer(service)
  if (!timeoutPeriod) return
  service.silence = setTimeout(() => {
    service.silence = undefined
    // Someone else may have signed in meanwhile.
    if (getTokenStorage()?.userInfo.userID === userID) endService(service)
  }, timeoutPeriod)
}

/** A robot reads each text, until it hands over to a person. */
async function read(service: Service, msg: string) {
  // A timer of an earlier visit may still run.
  if (service.manual || service.silence) awaitSilence(service)
  if (service.manual) return
  const sent = { groupId: service.groupId, alias: service.alias, msg }
  const answer = await $http.post(TIMApi.msgToRobot, sent, quietly).catch(() => undefined)
  if (!isOK(answer) || answer.data?.code !== 200) return
  const dialog = answer.data.data?.payload?.directives?.[0]?.payload?.dialog
  if (!dialog) return
  service.manual = !!dialog.manualCustomerService
  if (service.manual) awaitSilence(service)
}
onSent(({ conversationID, type, payload }) => {
  const service = services.get(conversationID)
  if (service && type === 'TIMTextElem') void read(service, payload.text)
})

/** From now on what is written to the group is read there. */
export function useCustomerService(conversationID: string, messages: Ref<ChatMessage[]>) {
  const groupId = conversationID.slice('GROUP'.length)
  const service = services.get(conversationID) ?? { groupId, manual: false, alias: null }
  services.set(conversationID, service)
  service.manual = false
  const session = getTokenStorage()?.userInfo
  if (session?.groupId === groupId) service.alias = session.alias
  updateTokenStorage({ groupId, alias: service.alias })

  // The newest line that names someone counts, also when older ones come in.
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
