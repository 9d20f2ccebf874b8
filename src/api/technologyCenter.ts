import type { WalletOrder } from './global.ts'
import { path } from './path.ts'
import type { PageVO } from './types.ts'

/** A node of the content categories. Ids have 19 digits and stay text. */
export interface ClassifyVO {
  id: string
  name: string
  children?: ClassifyVO[]
}

export interface LibraryTypeVO {
  label: string
  value: string
}

export interface LibraryDocVO {
  id: string
  /** The content item behind the document: orders and the viewer name it. */
  contentId: string
  title?: string
  annexType?: string
  /** In bytes. */
  annexSize?: number
  pageNum?: number
  downloadNum?: number | string
  /** In yuan, as the cards show it. */
  price?: number | string
  /** The signed-in user has bought it. */
  payed?: boolean
  /** The uploaded file in its own format. */
  primaryForm?: string
  /** The whole document as PDF, preferred. */
  allPdfForm?: string
  shortPdfForm?: string
  createTime?: string
  cover?: string
  classifyName?: string
  fileName?: string
}

/** The root of the library's documents. */
export const libraryRoot = '1296337097231781889'

export const TechnologyCenter = {
  typeList: path<LibraryTypeVO[]>('/api/cms/library/type/list'),
  lazyList: path<ClassifyVO[]>('/api/cms/classify/manager/lazy/list'),
  technologyPage: path<PageVO<LibraryDocVO>>('/api/cms/library/page'),
  technologyInfo: path<LibraryDocVO>('/api/cms/library/info'),
  createOrder: path<WalletOrder>('/api/cms/library/unified'),
  /** Answers the payment body, which goes on to `pay` unread. */
  libraryPay: path<string>('/api/cms/library/pay'),
  pay: path<null>('/api/base/manager/pay'),
  myBuy: path<PageVO<LibraryDocVO>>('/api/cms/library/my'),
  addDown: path<null>('/api/cms/library/add'),
}
