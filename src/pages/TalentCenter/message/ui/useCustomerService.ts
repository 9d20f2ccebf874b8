import { watch, type Ref } from 'vue'
import { TIMApi } from '@/api/messaging'
import { onChat, type ChatMessage, type CustomPayload } from '@/platform/messaging'
import { $http, isOK } from '@/utils/request'
import { getTokenStorage, updateTokenStorage } from '@/utils/TIMTokenStorage'
import { send } from './outbox'

/** One group's customer service. It outlives the group's page, for the timer does. */
interface Service {
  /** A person answers, not the robot. */
  manual: boolean
  /** What the robot goes by. */
  alias: string | null
  staff?: string
  silence?: ReturnType<typeof setTimeout>
}
const services = new Map<string, Service>()

const systemLine = ({ type, payload }: ChatMessage): { serviceId?: string; isServer?: boolean; ends: boolean } => {
  const { data, description, extension } = payload as CustomPayload
  if (type !== 'TIMCustomElem' || data !== 'send_system_info') return { ends: false }
  try {
    return { ...JSON.parse(extension), ends: description === 'endservice' }
  } catch {
    return { ends: false }
  }
}

onChat('messages', (messages) => {
  for (const message of messages) {
    const service = services.get(message.conversationID)
    const { ends, isServer } = systemLine(message)
    if (!service || !ends) continue
    clearTimeout(service.silence)
    service.silence = undefined
    service.manual = !!isServer
  }
})

/** The person leaves when the user stays quiet for the time that the service named at sign-in. */
function awaitSilence(conversationID: string, groupId: string, service: Service) {
  const { userID, timeoutPeriod } = getTokenStorage()?.userInfo ?? {}
  if (!timeoutPeriod) return
  clearTimeout(service.silence)
  service.silence = setTimeout(() => {
    service.silence = undefined
    // Someone else may have signed in meanwhile.
    if (getTokenStorage()?.userInfo.userID !== userID) return
    const extension = JSON.stringify({ txt: '会话已超时  结束会话' })
    void send(conversationID, {
      type: 'TIMCustomElem',
      payload: { data: 'send_system_info', description: '', extension },
    })
    if (!service.staff) return
    const leaving = { groupId, memberToDelAccount: [service.staff] }
    $http.post(TIMApi.deleteGroupMember, leaving, { load: false, isPrompt: false }).catch(console.debug)
  }, timeoutPeriod)
}

/** A robot reads each text that is sent to the group, until it hands over to a person. */
export function useCustomerService(conversationID: string, messages: Ref<ChatMessage[]>) {
  const groupId = conversationID.slice('GROUP'.length)
  const session = getTokenStorage()?.userInfo
  const earlier = services.get(conversationID)
  const alias = session?.groupId === groupId ? session.alias : (earlier?.alias ?? null)
  const service: Service = Object.assign(earlier ?? {}, { manual: false, alias })
  services.set(conversationID, service)
  updateTokenStorage({ groupId, alias })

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

  return async function heard(text: string) {
    if (service.manual || service.silence) awaitSilence(conversationID, groupId, service)
    if (service.manual) return
    const sent = { groupId, alias, msg: text }
    const answer = await $http.post(TIMApi.msgToRobot, sent, { load: false, isPrompt: false }).catch(console.debug)
    if (!isOK(answer || undefined) || answer?.data?.code !== 200) return
    const dialog = answer.data.data?.payload?.directives?.[0]?.payload?.dialog
    if (!dialog) return
    service.manual = !!dialog.manualCustomerService
    if (service.manual) awaitSilence(conversationID, groupId, service)
  }
}
