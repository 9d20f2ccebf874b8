import { openOutside } from '@/platform/browser'

/** For taps on foreign markup: its links leave the app's pages as they are. */
export function followLink(event: MouseEvent) {
  const link = event.composedPath().find((part) => part instanceof HTMLAnchorElement)
  if (!link) return
  event.preventDefault()
  void openOutside(link.getAttribute('href') ?? '')
}
