import { md5 } from 'js-md5'
import { $base } from '@/config/base'
import { usePage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { useSession } from '@/store/session'

/**
 * Another app that shows this page in its web view passes its session in the address: `type=App`, and `token` if its
 * user is signed in. Ignored in browsers, in frames of other sites, and in this app's own sandboxed frames, whose sites
 * could navigate to this page. Each token is used once, so that a later sign-in in this app is kept.
 */
export function takeHostSession() {
  const { type, token = '' } = usePage<{ type?: string; token?: string }>().query
  const hosts: unknown[] = [location.origin, $base.hostApp]
  if (type !== 'App' || !hosts.includes(location.ancestorOrigins?.[0]) || frameElement?.hasAttribute('sandbox')) return
  storage.set('uniApp', 'App')
  const hash = md5(token)
  if (storage.get('hostToken') === hash) return
  storage.set('hostToken', hash)
  const session = useSession()
  if (!token) return session.endSession()
  session.saveSession({ access_token: token })
  session.getUserInfo().catch(() => {})
}
