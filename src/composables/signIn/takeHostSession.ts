import { md5 } from 'js-md5'
import { $base } from '@/config/base'
import { usePage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { useSession } from '@/store/session'

/**
 * Another app that shows the page in its web view hands its session over in the address: `type` App, and the `token`
 * unless nobody is signed in there. Neither a link that is opened in a browser nor a frame in a foreign page signs
 * anybody in, and each token counts once: whoever has signed in since then stays.
 */
export function takeHostSession() {
  const { type, token = '' } = usePage<{ type?: string; token?: string }>().query
  const hosts: unknown[] = [location.origin, $base.hostApp]
  if (type !== 'App' || !hosts.includes(location.ancestorOrigins?.[0])) return
  storage.set('uniApp', 'App')
  const mark = md5(token)
  if (storage.get('hostToken') === mark) return
  storage.set('hostToken', mark)
  const session = useSession()
  if (!token) return session.endSession()
  session.saveSession({ access_token: token })
  session.getUserInfo().catch(() => {})
}
