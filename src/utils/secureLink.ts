import { $base } from '@/config/base'

/** A stored file comes over https, also where its address was kept as http. The service's own address stays as it is. */
export const secureLink = (url: string) =>
  url.startsWith($base.service || location.origin) ? url : url.replace(/^http:/, 'https:')

const bare = (url: string) => url.replace(/^https?:/, '')

/**
 * Where a file is fetched from: those of the service as the app's other calls. A browser may not read another site's
 * files, and its own site passes on what lies below /api.
 */
export const fetchLink = (url: string) => {
  const host = bare($base.service)
  return bare(url).startsWith(`${host}/api/`) ? $base.baseUrl + bare(url).slice(host.length) : url
}
