import { LoginRegister } from '@/api/loginRegister'
import type { OAuthToken } from '@/api/types'
import { toast } from '@/platform/dialogs'
import { $http, isOK } from '@/utils/request'

/** Undefined when the login failed. The user has seen the error message then. */
export async function requestToken(grant: object): Promise<OAuthToken | undefined> {
  const answer = await $http.query(LoginRegister.oauthToken, grant, { urlencoded: true })
  if (!answer) return
  if (isOK(answer) && answer.data?.access_token) return answer.data
  toast(answer.data?.error_description || (!isOK(answer) && answer.msg) || '系统错误', { ms: 2000 })
}
