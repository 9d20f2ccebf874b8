import { BankingCenter, type FinanceProductVO, type ProductType } from '@/api/bankingCenter'
import { pathText, type FilterMenu, type FilterReport } from '@/components/filters/filterMenus'
import { useFilterMenus } from '@/components/filters/useFilterMenus'
import { $http } from '@/utils/request'

const cities = () => $http.get(BankingCenter.areaCodesCitys, { another: 0, code: 52 }, { load: false })

interface Kind {
  name: string
  /** Of the details page. */
  folder: 'contain' | 'loan' | 'insurance'
  productType: ProductType
  menus?: () => FilterMenu[]
  /** Converts the selected filters to the service's fields. */
  choice?: (value: FilterReport['value']) => object
}

const range = (low?: number, high?: number, unit = '') => `${low ?? ''}-${high ?? ''}${unit}`
export const rateOf = ({ interestRateLow, interestRateHigh }: FinanceProductVO, separator = '%~') =>
  `${interestRateLow ?? ''}${separator}${interestRateHigh ?? ''}%`

export const loanFigures = (loan: FinanceProductVO, separator?: string) => [
  { label: '贷款期限', value: range(loan.loanTermLow, loan.loanTermHigh, '月') },
  { label: '参考利率范围率', value: rateOf(loan, separator) },
  { label: '贷款额度', value: range(loan.quotaLow, loan.quotaHigh, '万') },
]

const fixedMenu = (name: string, values: Record<string, unknown>): FilterMenu => ({
  name,
  type: 'hierarchy',
  submenu: Object.entries({ 全部: null, ...values }).map(([name, value]) => ({ name, value })),
})
const amounts = {
  '100万及以下': 100,
  '200万及以下': 200,
  '300万及以下': 300,
  '500万及以下': 500,
  '500万及以上': 600,
}

const guarantee: Kind = { name: '保函', folder: 'contain', productType: 3 }
const loan: Kind = {
  name: '贷款',
  folder: 'loan',
  productType: 1,
  menus() {
    const [regions, terms, warrants] = useFilterMenus({
      服务地区: cities,
      贷款期限: () => $http.get(BankingCenter.productLoanTerm),
      担保方式: () => $http.get(BankingCenter.productWarrantType),
    })
    return [regions!, fixedMenu('贷款额度', amounts), terms!, warrants!]
  },
  choice([region, quota, loanTerm, warrantTypeKey]) {
    const amount = pathText(quota)
    return {
      region: pathText(region),
      ...(Number(amount) > 500 ? { quotaHigh: amount } : { quotaLow: amount }),
      loanTerm: pathText(loanTerm),
      warrantTypeKey: pathText(warrantTypeKey),
    }
  },
}
const insurance: Kind = {
  name: '保险',
  folder: 'insurance',
  productType: 2,
  menus: () => [fixedMenu('默认排序', { 利率最低: 'interest_rate_low' }), ...useFilterMenus({ 服务区域: cities })],
  choice: ([order, region]) => ({ ascs: pathText(order), region: pathText(region) }),
}
export const kinds = { guarantee, loan, insurance }
export type KindName = keyof typeof kinds
