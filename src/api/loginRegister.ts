/*
 * Gathers the account endpoints, such as those for tokens, registration and passwords, in one
 * object that ties paths to result types.
 */
import { path } from './path.ts'
import type { OAuthToken, SmsTicket } from './types.ts'

/**
 * `resetPassword` and `sendSms` repeat paths of `$api` in `global.ts`, so change both together.
 * Results typed `SmsTicket | number` must be narrowed before use.
 */
export const LoginRegister = {
  sendLogin: path<SmsTicket | number>('/api/kopt-user/endpoint/send-login'),
  oauthToken: path<OAuthToken>('/api/user-api/auth/oauth/token'),
  logout: path<null>('/api/user-api/auth/oauth/logout'),
  sendRegister: path<SmsTicket | number>('/api/kopt-user/endpoint/send-register'),
  register: path<null>('/api/kopt-user/endpoint/register'),
  payPwdSave: path<null>('/api/base/paypwdmanager/save'),
  resetPassword: path<null>('/api/kopt-user/endpoint/pwd_modify'),
  sendSms: path<SmsTicket | number>('/api/kopt-user/endpoint/send-forget'),
  cancellation: path<null>('/api/user-api/auth/oauth/cancellation'),

  // Provided by the service but not used by the app
  indexMoble: path('api/api-org/index/mobile'),
}
