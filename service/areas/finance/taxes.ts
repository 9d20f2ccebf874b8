// Accounting and tax services, and their advisers.
import {
  FinancialCenter,
  type FinanceTaxConsultantVO,
  type FinanceTaxProductVO,
} from '../../../src/api/financialCenter.ts'
import { get, one, page, seedId, seedText, table, where } from '../../kit.ts'
import { regionNames } from '../common/regions.ts'

/**
 * Short names become picture paths: "crew" gives /static/seed/banner-crew.jpg.
 */
const banners = ['site', 'crew', 'bridge'].map((name) => ({ img: `/static/seed/banner-${name}.jpg` }))
get(FinancialCenter.bannerList, ({ input }) => page(banners, input))

// Columns: category, title, yuan a month, pictures, kinds, cities, what is done.
const products = table(seedText('taxServices')).map(
  ([classifyName = '', title = '', price, pictures = '', normsExplain, cities = '', text], i): FinanceTaxProductVO => ({
    id: seedId(`tax service ${i}`),
    classifyId: seedId(`tax class ${classifyName}`),
    classifyName,
    title,
    price: Number(price).toFixed(2),
    covers: pictures
      .split(',')
      .map((name) => `/static/seed/work-${name}.jpg`)
      .join(),
    videoUrl: i % 4 === 2 ? '/api/files/documents/tower-crane.mp4' : '',
    tag: ['专人对接,按时申报', '资料上门取', '建筑业专做,七天出结果'][i % 3],
    normsExplain,
    regionNames: cities.split(',').map((city) => regionNames(`52,${city}`, '-')),
    serviceContent: `<p>${text}</p>`,
    serviceGuarantee: '<p>因我们的原因产生的滞纳金由我们承担。</p>',
    serviceProcess: '<p>咨询 → 签约 → 交接资料 → 办理 → 交付</p>',
  }),
)
// Categories are not stored on their own but gathered from the products. The Map keeps one entry
// per classifyId, placed where its first product stands, so rows of categories A, B, A give A, B.
// A category without products cannot appear.
get(FinancialCenter.classifyList, () => [
  ...new Map(
    products.map(({ classifyId, classifyName }) => [classifyId, { id: classifyId, name: classifyName }]),
  ).values(),
])
// classifyId is made from the category's name in the seed table, so rows with the same name fall
// into one category.
get(FinancialCenter.productsList, ({ input }) => page(where(products, { classifyId: input.classifyId }), input))
// Product ids come from the row's position, so reordering the seed rows changes which service an
// id opens.
get(FinancialCenter.productsDetail, ({ input }) => one(products, input.id, '服务不存在'))

/**
 * Cells are split by spaces, so a title must not contain one. Phone numbers grow by 311 a row: the
 * second adviser gets 0851-85720411. The fourth has an empty phone, which is tied to the position
 * and not to the person, so a row inserted above moves it to someone else.
 */
const consultants = table(`
田晓岚 c 注册税务师 16
韦承志 e 高级会计师 21
石佩兰 f 中级会计师 9
冉启明 a 注册会计师 13
罗素云 - - 7`).map(([name, face, titleInfo, years], i): FinanceTaxConsultantVO => ({
  id: seedId(`tax consultant ${i}`),
  name,
  avatar: face && `/static/seed/face-${face}.jpg`,
  titleInfo,
  employedBetweenYear: Number(years),
  phone: i === 3 ? '' : `0851-8${5_720_100 + i * 311}`,
}))
get(FinancialCenter.centeruserList, ({ input }) => page(consultants, input))
