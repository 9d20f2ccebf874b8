import { path } from '@/api/path'
import { $base } from '@/config/base'
import { pay, type PayProvider } from '@/platform/payment'
import { share } from '@/platform/share'
import { $http, isOK, toastNetworkError } from './request'

interface Order {
  type: PayProvider
  orderNo: string
  payWay: string
  quitUrl?: string
  returnUrl?: string
}
/** `success` is undefined when it is unknown whether the payment went through. */
type Done = (result: { success?: boolean; data: unknown }) => void

const bondPay = path<string>('api/api-project-new/bond/pay')

/** Creates the order at the service, then opens the payment app. */
export async function setPay({ type, ...order }: Order, done: Done, late?: () => void) {
  const answer = await $http.post(bondPay, order).catch(toastNetworkError)
  done({ success: isOK(answer) && (await pay(type, answer.data, late).catch(() => false)), data: answer })
}

interface Share {
  shareTitle?: string
  shareUrl?: string
  shareContent?: string
}

/** Opens the share sheet. Missing fields are taken from `$base.share`. */
export async function appShare({ shareTitle, shareUrl, shareContent }: Share = {}, done?: (result: unknown) => void) {
  const { title, desc, link } = $base.share
  const result = await share({
    title: shareTitle ?? title,
    text: shareContent ?? desc,
    url: shareUrl ?? link,
  }).catch((error: unknown) => error)
  done?.(result)
}
