import { path } from '@/api/path'
import { $base } from '@/config/base'
import { pay, type PayProvider } from '@/platform/payment'
import { share } from '@/platform/share'
import { $http, isOK } from './request'

interface Order {
  type: PayProvider
  orderNo: string
  payWay: number
  quitUrl?: string
  returnUrl?: string
}
type Done = (result: { success: boolean; data: unknown }) => void

const bondPay = path<string>('api/api-project-new/bond/pay')

/** Has the service make an order and the phone pay it. A refused order starts no payment. */
export async function setPay({ type, ...order }: Order, done: Done) {
  try {
    const answer = await $http.post(bondPay, order)
    if (!isOK(answer)) throw answer
    done({ success: true, data: await pay(type, answer.data) })
  } catch (error) {
    done({ success: false, data: error })
  }
}

interface Share {
  shareTitle?: string
  shareUrl?: string
  shareContent?: string
}

/** Opens the share sheet; what is not given comes from the settings. */
export async function appShare({ shareTitle, shareUrl, shareContent }: Share = {}, done?: (result: unknown) => void) {
  const { title, desc, link } = $base.share
  const result = await share({
    title: shareTitle ?? title,
    text: shareContent ?? desc,
    url: shareUrl ?? link,
  }).catch((error: unknown) => error)
  done?.(result)
}
