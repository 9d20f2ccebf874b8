import { $base } from '@/config/base'
import { alert } from '@/platform/dialogs'

/** Escrow and refunds are not possible in the app: the staff handle them by phone. */
export const showHotline = (subject: string) =>
  alert({ title: '温馨提示', text: `${subject}由平台工作人员办理，请致电`, phone: $base.hotline })
