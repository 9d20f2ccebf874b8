import { isSignedIn } from '@/utils/authStorage'
import { openLogin } from '@/utils/request'

/** Wraps an action for signed-in users only: visitors get the login page instead. */
export const requireLogin =
  <Sent extends unknown[]>(action: (...sent: Sent) => unknown) =>
  (...sent: Sent) =>
    isSignedIn() ? action(...sent) : openLogin()
