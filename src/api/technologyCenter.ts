import { Content, type LibraryDocVO } from './content.ts'
import type { WalletOrder } from './global.ts'
import { path } from './path.ts'
import type { PageVO } from './types.ts'

export const TechnologyCenter = {
  lazyList: Content.categories,
  technologyPage: Content.documents,
  technologyInfo: Content.document,
  createOrder: path<WalletOrder>('/api/cms/library/unified'),
  /** Answers the payment body, which goes on to `pay` unread. */
  libraryPay: path<string>('/api/cms/library/pay'),
  pay: path<null>('/api/base/manager/pay'),
  myBuy: path<PageVO<LibraryDocVO>>('/api/cms/library/my'),
  addDown: path<null>('/api/cms/library/add'),

  // Offered by the service, and not in use
  typeList: Content.documentTypes,
}
