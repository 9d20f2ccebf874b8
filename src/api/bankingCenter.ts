import { path } from './path.ts'
import type { DictTreeVO, PageVO, RegionVO } from './types.ts'

/** 1 loan, 2 insurance, 3 guarantee */
export type ProductType = 1 | 2 | 3

/** A product of a bank or insurer. */
export interface FinanceProductVO {
  id: string
  productType: ProductType
  title: string
  cover?: string
  /** Labels, joined by "," */
  tag?: string
  /** HTML. */
  shortIntroduce?: string
  /** Per cent. */
  interestRateLow?: number
  interestRateHigh?: number
  /** In 10,000 yuan. */
  quotaLow?: number
  quotaHigh?: number
  /** Months. */
  loanTermLow?: number
  loanTermHigh?: number
  regionCname?: string
  warrantTypeCname?: string
  /** Only for guarantees. */
  baohanManager?: { baohanTitle?: string; baohanIntroduce?: string }
  /** HTML, like the next two fields. */
  introduceText?: string
  processText?: string
  guaranteeText?: string
  explainText?: string
  providerId?: string
}

export interface FinanceApplyVO {
  business: string
  username: string
  phone: string
  explainText?: string
}

export const BankingCenter = {
  productList: path<PageVO<FinanceProductVO>>('/api/finance/product/list'),
  productLoanTerm: path<DictTreeVO[]>('/api/finance/product/loan_term'),
  productWarrantType: path<DictTreeVO[]>('/api/finance/product/warrant_type'),
  productDetail: path<FinanceProductVO>('/api/finance/product/detail'),
  productLook: path<{ contactPhone?: string }>('/api/finance/product/look'),
  productSave: path<null>('/api/finance/product/save'),
  areaCodesCitys: path<RegionVO[]>('/api/projectapi/base/paramsregion/areaCodesCitys'),

  // Provided by the service but not used by the app
  getPublicInfo: path<DictTreeVO[]>('/api/base-api/dict-biz/dictionary-tree'),
}
