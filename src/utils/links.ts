import { $base } from '@/config/base'
import { openOutside } from '@/platform/browser'
import { toast } from '@/platform/dialogs'

/** Some stored files were saved with an http address. The service's own address stays as it is. */
const secureLink = (url: string) =>
  [$base.service, location.origin].some((own) => url.startsWith(own)) ? url : url.replace(/^http:/, 'https:')

const withoutScheme = (url: string) => url.replace(/^https?:/, '')

/**
 * The address to download a file from. A browser may not read files of another origin, but the app's own origin forwards
 * everything below /api to the service.
 */
export const fetchLink = (url: string) => {
  const host = withoutScheme($base.service)
  const isAtService = withoutScheme(url).startsWith(`${host}/api/`)
  return isAtService ? $base.baseUrl + withoutScheme(url).slice(host.length) : secureLink(url)
}

/** Opens a website that a user entered, often without a scheme, in the system browser. */
export async function openWebsite(address: string) {
  const typed = address.trim()
  const url = /^https?:\/\//i.test(typed) ? typed : `http://${typed}`
  if (!(await openOutside(url))) toast('这个网址打不开')
}

/** Click handler for markup from the service: opens its links in the system browser instead of leaving the app. */
export function followLink(event: MouseEvent) {
  const link = event.composedPath().find((part) => part instanceof HTMLAnchorElement)
  if (!link) return
  event.preventDefault()
  void openOutside(link.getAttribute('href') ?? '')
}
