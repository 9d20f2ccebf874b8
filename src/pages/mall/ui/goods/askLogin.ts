import { confirm } from '@/platform/dialogs'
import { isSignedIn } from '@/utils/authStorage'
import { openLogin } from '@/utils/request'

/** For what a visitor may tap by the way: asks before it leads to the login page. */
export async function askLogin(action: () => unknown) {
  if (isSignedIn()) return action()
  if (await confirm({ title: '提示', text: '您需要去登陆！', confirmText: '立即登陆' })) await openLogin()
}
