import { confirm } from '@/platform/dialogs'
import { isSignedIn } from '@/utils/authStorage'
import { openLogin } from '@/utils/request'

/** Unlike `requireLogin` it asks visitors before it opens the login page. */
export async function askLogin(action: () => unknown) {
  if (isSignedIn()) return action()
  if (await confirm({ title: '提示', text: '您需要去登陆！', confirmText: '立即登陆' })) await openLogin()
}
