import { $api } from '@/api/global'
import { TIMApi } from '@/api/messaging'
import { $base } from '@/config/base'
import { toast } from '@/platform/dialogs'
import { chatUser, enterChat, leaveChat, onChat } from '@/platform/messaging'
import { withTimeout } from '@/platform/withTimeout'
import { isSignedIn } from '@/utils/authStorage'
import { $http, isOK, quietly } from '@/utils/request'
import { report, setReportedApp } from './monitor'
import { getTokenStorage, removeTokenStorage, setTokenStorage } from './TIMTokenStorage'

onChat('kickedOut', () => toast('您被踢下线', { icon: 'fail' }))

// Logins may overlap: one that finishes after a later one, or after a logout, is ignored.
let started = 0
let finished = 0
let running: Promise<'OK' | undefined> | undefined

const isGuest = (userID?: string) => !!userID?.includes('visitor')

async function start(userID?: string) {
  const own = ++started
  const answer = await $http.query(TIMApi.initTIMData, { userID }, { load: false }).catch(() => undefined)
  if (!isOK(answer) || !answer.data || own < finished) return
  // The session has ended, and the service takes the user for a guest. This call renews it, or asks to sign in.
  if (isGuest(answer.data.userId)) return void (await $http.get($api.getPersonInfo, undefined, quietly).catch(() => {}))
  finished = own
  const { sdkappid, userId, userSig, timeoutPeriod } = answer.data
  const userInfo = { userID: userId, timeoutPeriod, alias: null, serviceId: null, token: null, phone: null }
  setTokenStorage({ userInfo })
  setReportedApp(sdkappid)
  report('kopt', 'onLaunch-success')
  report('platform', 'platform-APP')
  const identity = { SDKAppID: sdkappid, userID: userId, userSig, address: $base.baseUrl }
  // On a weak line the last connection ends late. Signing in to the app doesn't wait until then.
  const outcome = await withTimeout(enterChat(identity), 30_000).then(
    () => 'login-success',
    (error) => `login-failed#error:${error}`,
  )
  report('login', outcome)
  return 'OK' as const
}

/**
 * Logs in to chat; never rejects. If the service doesn't answer, an existing chat session continues.
 */
export async function initTIMApp(userID?: string) {
  const own = (running = start(userID))
  await own
  if (running === own) running = undefined
  return own
}

/** Called whenever the app comes to the foreground. Visitors' sessions are not resumed. */
export function resumeChat() {
  const userID = getTokenStorage()?.userInfo.userID
  if (userID && !isGuest(userID)) void initTIMApp(userID)
}

/** Resolves when chat is ready, logging in if necessary; false when that fails. */
export async function ensureChat() {
  if (!chatUser.value && isSignedIn() && !running) void initTIMApp()
  // Another login may have started meanwhile.
  while (running) await running
  return !!chatUser.value
}

/** Called on logout. */
export function endChat() {
  finished = ++started
  leaveChat()
  removeTokenStorage()
}
