import { LoginRegister } from '@/api/loginRegister'
import { $http } from '@/utils/request'
import { transformPassword } from './password'

export const passwordGrant = ({ phone = '', password = '' }) => ({
  username: phone.trim(),
  password: transformPassword(password),
})

/** Whether this password works: shows if a registration or password change was saved although no response came. */
export async function canSignIn(account: { phone?: string; password?: string }) {
  const answer = await $http.query(LoginRegister.oauthToken, passwordGrant(account), {
    urlencoded: true,
    isPrompt: false,
  })
  return !!answer?.data?.access_token
}
