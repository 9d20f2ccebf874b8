import { computed, ref } from 'vue'
import type { Path } from '@/api/path'
import type { ApiResult, SmsTicket } from '@/api/types'
import { once } from '@/composables/actions/once'
import { toast } from '@/platform/dialogs'
import { $http, isOK, recordOf, tellLost } from '@/utils/request'
import { validate } from '@/utils/validate'
import { useCountdown } from './useCountdown'

type Ticket = ApiResult<SmsTicket | number> | undefined
/** Some refusals come as a number in place of the ticket. */
const ticketOf = (answer: Ticket) => (isOK(answer) ? recordOf(answer.data)?.id : undefined)

/** The same, and tells a refusal inside a successful answer, of which nobody has told yet. */
export function toldTicket(answer: Ticket) {
  const id = ticketOf(answer)
  if (!id && isOK(answer)) toast(answer.msg || '网络错误，请重试')
  return id
}

type Phone = string | undefined

/** A code counts for the number that it went to, and so does the wait for the next: a corrected one starts anew. */
export function useTickets(phone: () => Phone) {
  const ids = ref(new Map<Phone, string>())
  const waiting = ref<Phone>()
  /** The last request was for the number as it stands. */
  const asked = computed(() => !!waiting.value && waiting.value === phone())
  const { left, start } = useCountdown()
  return {
    ids,
    asked,
    smsId: computed(() => ids.value.get(phone())),
    left: computed(() => (asked.value ? left.value : 0)),
    wait(seconds: number, to: Phone) {
      waiting.value = to
      start(seconds)
    },
  }
}

interface Settings {
  /** What is said of a number that can't be one. */
  wrong?: string
  urlencoded?: boolean
}

/** Asks for a code by SMS; `smsId` goes with the typed code. The next request has to wait, whatever came of this one. */
export function useSmsCode(
  url: Path<SmsTicket | number>,
  phone: () => Phone,
  { wrong = '手机号格式有误，请输入正确的手机号码！', urlencoded = true }: Settings = {},
) {
  const { ids, smsId, left, wait } = useTickets(phone)

  async function send() {
    const to = phone()
    if (left.value) return
    if (!validate.isPhone({ required: true }, to)) return toast(wrong, { ms: 2000 })
    wait(60, to)
    const answer = await $http.post(url, { phone: to }, { urlencoded }).catch(tellLost)
    // Of an error the person has been told.
    if (!answer) return
    const id = ticketOf(answer)
    if (!id) return toast(answer.msg || '网络错误，请重试')
    toast('短信发送成功，请注意查收')
    ids.value.set(to, id)
  }
  return { smsId, left, send }
}

/** For a signed-in user's own changes: the service alone judges the number, and only a code that was sent has to wait. */
export function useOwnCode(phone: () => string, request: (phone: string) => Promise<Ticket>) {
  const { ids, smsId, left, wait } = useTickets(phone)

  const { run: send } = once(async () => {
    const to = phone()
    if (left.value) return
    const id = toldTicket(await request(to))
    if (!id) return
    ids.value.set(to, id)
    wait(90, to)
  })
  return { smsId: computed(() => smsId.value ?? ''), left, send }
}
