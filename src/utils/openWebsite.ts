import { openOutside } from '@/platform/browser'
import { toast } from '@/platform/dialogs'

/** Shows a website that somebody entered in the phone's browser. Many are written without a scheme. */
export async function openWebsite(address: string) {
  const url = /^https?:\/\//i.test(address) ? address : `http://${address}`
  if (!(await openOutside(url))) toast('这个网址打不开')
}
