// Products of banks and insurers, and applications for them.
import {
  BankingCenter,
  type FinanceApplyVO,
  type FinanceProductVO,
  type ProductType,
} from '../../../src/api/bankingCenter.ts'
import type { DictTreeVO } from '../../../src/api/types.ts'
import { signedIn } from '../../accounts.ts'
import { get, need, one, page, post, records, seedId, seedText, table, where } from '../../kit.ts'
import { regionNames } from '../common/regions.ts'

/**
 * The key is the bare number of months, which the product list later compares with each product's
 * term.
 */
const terms = [3, 6, 12, 24, 36].map((months): DictTreeVO => ({ dictKey: `${months}`, dictValue: `${months}个月` }))
/**
 * Keys are positions counted from 1, so the second entry has the key "2". Products find their own
 * key here by the text of the warrant, so a changed text must be changed in the seed table too.
 */
const warrants = ['信用', '抵押', '保证'].map((dictValue, i): DictTreeVO => ({ dictKey: `${i + 1}`, dictValue }))
get(BankingCenter.productLoanTerm, () => terms)
get(BankingCenter.productWarrantType, () => warrants)

/**
 * An empty cell becomes undefined rather than 0, while a cell holding "0" does give 0.
 */
const number = (cell?: string) => (cell ? Number(cell) : undefined)
const pictures = ['site', 'hall', 'steel', 'estate', 'bridge', 'facade']
/**
 * Phone numbers by provider id, filled while the products are built. A product carries the
 * providerId alone, and productLook gives out the number.
 */
const providers = new Map<string, string>()

/** Purposes of the guarantees, which are the first products. */
const purposes = ['替代投标保证金', '保证按合同施工', '替代工资保证金', '保证专款专用', '替代质保金']

// Columns: kind, title, who offers it, a word on it, rates, limits, months, warrant, labels, city.
const products = table(seedText('banking')).map(
  (
    [type, title = '', provider = '', description, ...rest],
    i,
  ): FinanceProductVO & { region: string; warrantTypeKey: string } => {
    const [rateLow, rateHigh, quotaLow, quotaHigh, termLow, termHigh, warrant = '', tag, city = ''] = rest
    const providerId = seedId(provider)
    // The number is worked out from how many providers are known so far: the first row gets
    // 0851-85600000, and a different provider in the second row gets 0851-85601311.
    providers.set(providerId, `0851-8${String(5_600_000 + providers.size * 1_311).slice(0, 7)}`)
    // The id depends on the row's position, so moving rows changes which product an id opens. For
    // type 3 the purpose is picked by the same position, so the guarantees must stay the first
    // rows and in the order of `purposes`. A warrant text that is not in `warrants` leaves the key
    // empty.
    return {
      id: seedId(`product ${i}`),
      productType: Number(type) as ProductType,
      title,
      cover: `/static/seed/work-${pictures[i % pictures.length]}.jpg`,
      tag,
      shortIntroduce: `<p>${description}</p>`,
      interestRateLow: number(rateLow),
      interestRateHigh: number(rateHigh),
      quotaLow: number(quotaLow),
      quotaHigh: number(quotaHigh),
      loanTermLow: number(termLow),
      loanTermHigh: number(termHigh),
      region: city,
      regionCname: regionNames(`52,${city}`, '-'),
      warrantTypeKey: warrants.find(({ dictValue }) => dictValue === warrant)?.dictKey ?? '',
      warrantTypeCname: warrant,
      ...(type === '3' && { baohanManager: { baohanTitle: provider, baohanIntroduce: purposes[i] } }),
      introduceText: `<p>${provider}提供，${description}。</p><p>适合在贵州承接项目的施工、劳务和材料企业。</p>`,
      processText: '<ol><li>提交资料</li><li>审核额度</li><li>签订合同</li><li>出函或放款</li></ol>',
      guaranteeText: '<p>资料只用于本次办理，不收取前期费用。</p>',
      explainText: '费率以签订合同为准。',
      providerId,
    }
  },
)

get(BankingCenter.productList, ({ input }) => {
  const { productType, region = '', quotaLow, quotaHigh, loanTerm, warrantTypeKey, ascs } = input
  // The filter may send both a city and its district.
  const city = String(region).split(',')[0]
  // The product's range must contain the requested one: a quota of 50 to 300 passes for 100 to
  // 200, while 150 to 300 fails. The term must lie within the product's terms, ends included. A
  // missing product limit counts as 0, so it passes a lower bound but fails an upper one.
  const found = where(products, { productType, warrantTypeKey, region: city }).filter(
    (product) =>
      (!quotaLow || (product.quotaLow ?? 0) <= Number(quotaLow)) &&
      (!quotaHigh || (product.quotaHigh ?? 0) >= Number(quotaHigh)) &&
      (!loanTerm ||
        ((product.loanTermLow ?? 0) <= Number(loanTerm) && (product.loanTermHigh ?? 0) >= Number(loanTerm))),
  )
  // Sorting in place is fine because filter has made a new array, so `products` keeps its order.
  // Products without a rate count as 0 and come first.
  if (ascs === 'interest_rate_low') found.sort((a, b) => (a.interestRateLow ?? 0) - (b.interestRateLow ?? 0))
  return page(found, input)
})
get(BankingCenter.productDetail, ({ input }) => one(products, input.id, '产品不存在'))
// The phone number is given only after signedIn; the product routes above can be read without it.
get(BankingCenter.productLook, (call) => {
  signedIn(call)
  return { contactPhone: providers.get(call.input.providerId) }
})

const applications = records((): FinanceApplyVO[] => [])
post(BankingCenter.productSave, ({ world, input }) => {
  // explainText is left out of the required fields, so an application may come without it. The
  // name and phone are those typed into the form, not taken from an account.
  const { business, username, phone, explainText } = need(input, {
    business: '企业名称',
    username: '姓名',
    phone: '手机号',
  })
  applications(world).push({ business, username, phone, explainText })
})
