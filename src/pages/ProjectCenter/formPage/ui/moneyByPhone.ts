import { $base } from '@/config/base'
import { alert } from '@/platform/dialogs'

/** The app moves neither escrow nor refunds: the platform's staff do. */
export const moneyByPhone = (what: string) =>
  alert({ title: '温馨提示', text: `${what}由平台工作人员办理，请致电`, phone: $base.hotline })
