import { ref } from 'vue'
import type { Path } from '@/api/path'
import type { SmsTicket } from '@/api/types'
import { toast } from '@/platform/dialogs'
import { $http, isOK } from '@/utils/request'
import { validate } from '@/utils/validate'
import { useCountdown } from './useCountdown'

/** Asks for a code by SMS; `smsId` goes with the typed code. The next request has to wait, whatever came of this one. */
export function useSmsCode(url: Path<SmsTicket | number>, phone: () => string | undefined, wait = 60) {
  const smsId = ref<string>()
  const { left, start } = useCountdown()

  async function send() {
    if (left.value) return
    if (!validate.isPhone({ required: true }, phone()))
      return toast('手机号格式有误，请输入正确的手机号码！', { ms: 2000 })
    start(wait)
    const answer = await $http.post(url, { phone: phone() }, { urlencoded: true }).catch(() => undefined)
    if (!isOK(answer) || typeof answer.data !== 'object') return toast(answer?.msg || '网络错误，请重试')
    toast('短信发送成功，请注意查收')
    smsId.value = answer.data.id
  }
  return { smsId, left, send }
}
