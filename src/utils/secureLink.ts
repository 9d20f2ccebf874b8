import { $base } from '@/config/base'

/** A stored file comes over https, also where its address was kept as http. The service's own address stays as it is. */
export const secureLink = (url: string) =>
  url.startsWith($base.baseUrl || location.origin) ? url : url.replace(/^http:/, 'https:')
