import { computed, reactive, ref } from 'vue'
import type { Path } from '@/api/path'
import type { ApiResult, SmsTicket } from '@/api/types'
import { once } from '@/composables/actions/once'
import { toast } from '@/platform/dialogs'
import { keepState } from '@/platform/pages'
import { $http, isOK, recordOf, toastNetworkError } from '@/utils/request'
import { validate } from '@/utils/validate'
import { useCountdown } from './useCountdown'

type Ticket = ApiResult<SmsTicket | number> | undefined
/** Some errors are successful responses with a number instead of the ticket. */
const ticketOf = (answer: Ticket) => (isOK(answer) ? recordOf(answer.data)?.id : undefined)
/** They may even carry the message of a success. */
const reasonOf = ({ msg }: ApiResult) =>
  (/成功|暂无/.test(msg ?? '') ? '短信没有发出，请核对手机号，或稍后再试' : msg) || '网络错误，请重试'

/** Returns the ticket's id. Toasts the errors for which `$http` shows no message. */
export function ticketOrToast(answer: Ticket) {
  const id = ticketOf(answer)
  if (!id && isOK(answer)) toast(reasonOf(answer))
  return id
}

type Phone = string | undefined

/** Codes and waiting times are kept per phone number, so that a corrected number can get a code at once. */
export function useTickets(phone: () => Phone) {
  const ids = keepState(reactive<Record<string, string>>({}))
  const waiting = ref<Phone>()
  /** The last code was requested for the current number. */
  const asked = computed(() => !!waiting.value && waiting.value === phone())
  const { left, start } = useCountdown()
  return {
    save: (id: string, to: Phone) => void (ids[String(to)] = id),
    asked,
    smsId: computed(() => ids[String(phone())]),
    left: computed(() => (asked.value ? left.value : 0)),
    wait(seconds: number, to: Phone) {
      waiting.value = to
      start(seconds)
    },
  }
}

interface Settings {
  /** The message for an invalid phone number. */
  wrong?: string
  urlencoded?: boolean
}

/** Requests an SMS code; submit `smsId` together with the code. After each request, failed or not, the user has to wait. */
export function useSmsCode(
  url: Path<SmsTicket | number>,
  phone: () => Phone,
  { wrong = '手机号格式有误，请输入正确的手机号码！', urlencoded = true }: Settings = {},
) {
  const { save, smsId, left, wait } = useTickets(phone)

  async function send() {
    const to = phone()
    if (left.value) return
    if (!validate.isPhone({ required: true }, to)) return toast(wrong, { ms: 2000 })
    wait(60, to)
    const answer = await $http.query(url, { phone: to }, { urlencoded }).catch(toastNetworkError)
    // `$http` has shown the error.
    if (!answer) return
    const id = ticketOf(answer)
    if (!id) return toast(reasonOf(answer))
    toast('短信发送成功，请注意查收')
    save(id, to)
  }
  return { smsId, left, send }
}

/** For signed-in users: the service validates the phone number, and only a successful request starts the wait. */
export function useOwnCode(phone: () => string, request: (phone: string) => Promise<Ticket>) {
  const { save, smsId, left, wait } = useTickets(phone)

  const { run: send } = once(async () => {
    const to = phone()
    if (left.value) return
    const id = ticketOrToast(await request(to))
    if (!id) return
    save(id, to)
    wait(90, to)
  })
  return { smsId: computed(() => smsId.value ?? ''), left, send }
}
