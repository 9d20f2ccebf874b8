import { Content, type LibraryDocVO } from './content.ts'
import type { WalletOrder } from './global.ts'
import { path } from './path.ts'
import type { PageVO } from './types.ts'

export const TechnologyCenter = {
  lazyList: Content.categories,
  technologyPage: Content.documents,
  technologyInfo: Content.document,
  createOrder: path<WalletOrder>('/api/cms/library/unified'),
  /** Returns the request body for `pay`. */
  libraryPay: path<string>('/api/cms/library/pay'),
  pay: path<null>('/api/base/manager/pay'),
  myBuy: path<PageVO<LibraryDocVO>>('/api/cms/library/my'),
  addDown: path<null>('/api/cms/library/add'),

  // Provided by the service but not used by the app
  typeList: Content.documentTypes,
}
