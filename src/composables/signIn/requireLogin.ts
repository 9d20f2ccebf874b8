import { isSignedIn } from '@/utils/authStorage'
import { openLogin } from '@/utils/request'

/** Member-only actions: a visitor is sent to the login page and repeats the tap afterwards. */
export const requireLogin =
  <Sent extends unknown[]>(action: (...sent: Sent) => unknown) =>
  (...sent: Sent) =>
    isSignedIn() ? action(...sent) : openLogin()
