import { confirm } from '@/platform/dialogs'
import { isSignedIn } from '@/utils/authStorage'
import { openLogin } from '@/utils/request'

/** Wraps an action for signed-in users only: visitors get the login page instead. */
export const requireLogin =
  <Sent extends unknown[]>(action: (...sent: Sent) => unknown) =>
  (...sent: Sent) =>
    isSignedIn() ? action(...sent) : openLogin()

/** Runs an action for signed-in users; visitors are asked whether they want to sign in. No page does so. */
export async function judgeLogin(action: () => unknown) {
  if (isSignedIn()) return action()
  const text = '此时此刻需要您登录喔~'
  if (await confirm({ title: '登录提示', text, confirmText: '去登录', cancelText: '再逛会' })) await openLogin()
}
