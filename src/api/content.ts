// Categories, articles, documents and comments of the technology, information, legal and finance centres.
import { path } from './path.ts'
import type { PageVO } from './types.ts'

/** Ids of the root categories. */
export const contentRoots = {
  library: '1296337097231781889',
  librarySamples: '1297788384729206786',
  articles: '1293818818874683394',
  financeTemplates: '1301700963717369858',
  financeEncyclopedia: '1301701573640474626',
  softwareTools: '1301701281356206082',
  legalTemplates: '1305693431611097089',
  legalKnowledge: '1305693866837245954',
  legalCases: '1305694175487688705',
  lawyersCases: '1306067801398128642',
  legalConsultations: '1293818955743211522',
}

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
  /** The document's id in orders and in the viewer. */
  contentId: string
  title?: string
  annexType?: string
  /** In bytes. */
  annexSize?: number
  pageNum?: number
  downloadNum?: number | string
  /** In yuan, as the cards show it. */
  price?: number | string
  /** Bought by the signed-in user. */
  payed?: boolean
  /** The uploaded file in its original format. */
  primaryForm?: string
  /** The whole document as PDF; preferred over `primaryForm`. */
  allPdfForm?: string
  shortPdfForm?: string
  createTime?: string
  cover?: string
  classifyName?: string
  fileName?: string
}

/** An article, or the description of a document. */
export interface ArticleVO extends Pick<
  LibraryDocVO,
  'allPdfForm' | 'fileName' | 'downloadNum' | 'annexSize' | 'pageNum' | 'classifyName'
> {
  id: string
  title: string
  source?: string
  createTime?: string
  updateTime?: string
  /** Tags, joined by "," */
  keyword?: string
  browseNum: number
  commentNum?: number
  /** Whether comments are allowed. */
  commented?: boolean
  /** By the signed-in user. */
  collected?: boolean
  cover?: string
  videoUrl?: string
  abstractText?: string
  /** HTML. */
  richText?: string
  /** 2 is an external page at `sourceUrl`. */
  showStatus?: number
  sourceUrl?: string
  /** A file to download. */
  primaryForm?: string
  annexTitle?: string
}

export interface CmsCommentVO {
  id: string
  commentUserId: string
  commentUserName: string
  /** -1: not a reply. */
  byReplyUserId?: string | number
  byReplyUserName?: string
  commentText: string
  createTime: string
}

export const Content = {
  categories: path<ClassifyVO[]>('/api/cms/classify/manager/lazy/list'),
  articles: path<PageVO<ArticleVO>>('/api/cms/classify/manager/page'),
  article: path<ArticleVO>('/api/cms/classify/manager/info'),
  documents: path<PageVO<LibraryDocVO>>('/api/cms/library/page'),
  document: path<LibraryDocVO>('/api/cms/library/info'),
  documentTypes: path<LibraryTypeVO[]>('/api/cms/library/type/list'),
  /** Toggles the favourite mark of an article (1) or template (2). */
  collect: path<null>('/api/kopt-cms/collect/manager'),
  comments: path<PageVO<CmsCommentVO>>('/api/cms/comment/manager/page'),
  addComment: path<null>('/api/cms/comment/manager/add/h5'),
}
