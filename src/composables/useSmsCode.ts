import { ref } from 'vue'
import type { Path } from '@/api/path'
import type { ApiResult, SmsTicket } from '@/api/types'
import { toast } from '@/platform/dialogs'
import { $http, isOK } from '@/utils/request'
import { validate } from '@/utils/validate'
import { once } from './once'
import { useCountdown } from './useCountdown'

type Ticket = ApiResult<SmsTicket | number> | undefined
/** Some refusals come as a number in place of the ticket. */
const ticketOf = (answer: Ticket) => (isOK(answer) && typeof answer.data === 'object' ? answer.data.id : undefined)

/** The same, and tells a refusal inside a successful answer, of which nobody has told yet. */
export function toldTicket(answer: Ticket) {
  const id = ticketOf(answer)
  if (!id && isOK(answer)) toast(answer.msg || '网络错误，请重试')
  return id
}

/** Asks for a code by SMS; `smsId` goes with the typed code. The next request has to wait, whatever came of this one. */
export function useSmsCode(url: Path<SmsTicket | number>, phone: () => string | undefined) {
  const smsId = ref<string>()
  const { left, start } = useCountdown()

  async function send() {
    if (left.value) return
    if (!validate.isPhone({ required: true }, phone()))
      return toast('手机号格式有误，请输入正确的手机号码！', { ms: 2000 })
    start(60)
    const sent = { phone: phone() }
    const answer = await $http.post(url, sent, { urlencoded: true }).catch(() => toast('网络错误，请重试'))
    // Of an error the person has been told.
    if (!answer) return
    const id = ticketOf(answer)
    if (!id) return toast(answer.msg || '网络错误，请重试')
    toast('短信发送成功，请注意查收')
    smsId.value = id
  }
  return { smsId, left, send }
}

/** For a signed-in user's own changes: the service alone judges the number, and only a code that was sent has to wait. */
export function useOwnCode(request: () => Promise<Ticket>) {
  const smsId = ref('')
  const { left, start } = useCountdown()

  const { run: send } = once(async () => {
    if (left.value) return
    const id = toldTicket(await request())
    if (!id) return
    smsId.value = id
    start(90)
  })
  return { smsId, left, send }
}
