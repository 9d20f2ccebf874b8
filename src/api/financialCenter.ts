import { Content } from './content.ts'
import { path } from './path.ts'
import type { PageVO } from './types.ts'

/** An accounting or tax service. */
export interface FinanceTaxProductVO {
  id: string
  classifyId: string
  classifyName: string
  title: string
  /** In yuan; 0: negotiable. */
  price?: string | number
  /** Links of pictures, joined by "," */
  covers?: string
  videoUrl?: string
  /** Labels, joined by "," */
  tag?: string
  /** Kinds, joined by "," */
  normsExplain?: string
  regionNames?: string[]
  /** HTML, like the next two fields. */
  serviceContent?: string
  serviceGuarantee?: string
  serviceProcess?: string
}

export interface FinanceTaxConsultantVO {
  id?: string
  avatar?: string
  name?: string
  titleInfo?: string
  employedBetweenYear?: number | string
  phone?: string
}

export const FinancialCenter = {
  bannerList: path<PageVO<{ img: string }>>('/api/fat/classify/banner/list'),
  productsList: path<PageVO<FinanceTaxProductVO>>('/api/fat/classify/products/list'),
  productsDetail: path<FinanceTaxProductVO>('/api/fat/classify/products/detail'),
  classifyList: path<{ id: string; name: string }[]>('/api/fat/classify/list'),
  centeruserList: path<PageVO<FinanceTaxConsultantVO>>('/api/fatapi/fat/centeruser/list'),
  getClassification: Content.categories,
  getContentList: Content.articles,
  getContentDetail: Content.article,

  // Provided by the service but not used by the app
  getLibraryList: Content.documents,
  getFormat: Content.documentTypes,
  getLibraryDetail: Content.document,
}
