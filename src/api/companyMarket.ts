// The company market: companies for sale, and requests for companies.
import type { DictTreeVO } from './types.ts'

export const natures = ['其他', '央企', '国企', '民营', '外资', '股份', '独资', '混合', '中外', '个体']
export const taxTypes = { 1: '不限', 2: '小规模', 3: '一般纳税人', 4: '出口纳税人', 5: '未核税' }
export const runYears = { 1: '一年至三年', 2: '三年至五年', 3: '五年以上', 4: '不限' }
export const makeOverTypes = { 1: '全股转让', 2: '兼并重组', 3: '业务合作' }
export const buyTypes = { 1: '全股收购', 2: '兼并重组', 3: '业务合作' }

/** The path from the root of the dictionary "EnterpriseQualification" to the selected entry. */
export type QualificationPath = Pick<DictTreeVO, 'dictKey' | 'dictValue'>[]

interface MarketPost {
  id?: string
  /** 1: closed; the post can no longer be deleted. */
  status?: number
  createTime?: string
  /** Index in `natures`: the entries of "company_nature" without the first. */
  companyNature?: number
  /** JSON text of a list of `QualificationPath`. */
  enterpriseQualificationKey?: string
  /** Safety production licence: 1 有, 2 无 */
  safetyCertificate?: number
  /** Province, city and district code, joined by "," */
  region?: string
  regionName?: string
  /** Key in `taxTypes`. */
  payTaxesType?: number | string
  contacts?: string
  contactsMobile?: string
  /** In 万元, with two decimals; "0.00": no price. */
  expectMoney?: string
  explainText?: string
  companyIndustryName?: string
  companyTypeName?: string
}

/** A company for sale. `status`: 0 待转让, 1 转让完成 */
export interface MakeOverVO extends MarketPost {
  companyName?: string
  registerTime?: string
  /** Keys in `makeOverTypes`, joined by "," */
  makeOverTypeKey?: string
  /** Pictures of the business licence and the safety production licence. */
  busImg?: string
  axImg?: string
  /** Up to three pictures of certificates, joined by "," */
  zzImg?: string
}

/** A request for a company. `region` is empty for the whole country; `regionName` is joined by "、". */
export interface WantBuyVO extends MarketPost {
  /** "全国", or the codes of `region`. */
  regionAddress?: string
  /** "全国", or empty. */
  regionParams?: string
  /** Sent when the request is edited: the previous region. */
  regionNameBuy?: string
  /** Key in `runYears`, or empty. */
  runYearKey?: number | string
  /** Keys in `buyTypes`, joined by "," */
  buyType?: string
}
