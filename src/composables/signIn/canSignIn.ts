import { LoginRegister } from '@/api/loginRegister'
import { $http } from '@/utils/request'
import { transformPassword } from './password'

export const grantOf = ({ phone = '', password = '' }) => ({
  username: phone.trim(),
  password: transformPassword(password),
})

/** Tells, without signing in, that a registration or a new password arrived although its answer was lost. */
export async function canSignIn(account: { phone?: string; password?: string }) {
  const answer = await $http.post(LoginRegister.oauthToken, grantOf(account), { urlencoded: true, isPrompt: false })
  return !!answer?.data?.access_token
}
