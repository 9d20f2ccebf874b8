import { TIMApi } from '@/api/messaging'
import { $base } from '@/config/base'
import { toast } from '@/platform/dialogs'
import { chatUser, enterChat, leaveChat, onChat } from '@/platform/messaging'
import { isSignedIn } from '@/utils/authStorage'
import { $http, isOK } from '@/utils/request'
import { report, reportAbout } from './monitor'
import { getTokenStorage, removeTokenStorage, setTokenStorage } from './TIMTokenStorage'

onChat('kickedOut', () => toast('您被踢下线', { icon: 'fail' }))

// Start-ups may overlap: one that ends after a later one, or after the end of the session, counts no more.
let asked = 0
let settled = 0
let running: Promise<'OK' | undefined> | undefined

async function start(userID?: string) {
  const own = ++asked
  const answer = await $http.post(TIMApi.initTIMData, { userID }, { load: false }).catch(() => undefined)
  if (!isOK(answer) || !answer.data || own < settled) return
  settled = own
  const { sdkappid, userId, userSig, timeoutPeriod } = answer.data
  const userInfo = { userID: userId, timeoutPeriod, alias: null, serviceId: null, token: null, phone: null }
  setTokenStorage({ userInfo })
  reportAbout(sdkappid)
  report('kopt', 'onLaunch-success')
  report('platform', 'platform-APP')
  const identity = { SDKAppID: sdkappid, userID: userId, userSig, address: $base.baseUrl }
  const outcome = await enterChat(identity).then(
    () => 'login-success',
    (error) => `login-failed#error:${error}`,
  )
  report('login', outcome)
  return 'OK' as const
}

/**
 * Signs in to chat as the service knows the caller; never rejects. Nothing changes when the service does not answer:
 * an earlier chat session goes on.
 */
export async function initTIMApp(userID?: string) {
  const own = (running = start(userID))
  await own
  if (running === own) running = undefined
  return own
}

/** Each time the app comes to the front. Guests' sessions are not taken up again. */
export function resumeChat() {
  const userID = getTokenStorage()?.userInfo.userID
  if (userID && !userID.includes('visitor')) void initTIMApp(userID)
}

/** For pages that need chat now, where an earlier start-up had no connection. False when there is none to be had. */
export async function ensureChat() {
  if (!chatUser.value && isSignedIn() && !running) void initTIMApp()
  // One that was overtaken ends before the one that counts.
  while (running) await running
  return !!chatUser.value
}

/** With the app's own session ends the one of chat. */
export function endChat() {
  settled = ++asked
  leaveChat()
  removeTokenStorage()
}
