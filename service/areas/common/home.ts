import { Common, type BannerVO } from '../../../src/api/common.ts'
import { get, need, seeded, type World } from '../../kit.ts'
import { listedCompanies } from '../companies/companies.ts'
import { articles } from '../content/articles.ts'
import { recommended } from '../exam/courses.ts'
import { openDemands } from '../projects/projects.ts'

get(Common.indexMoble, (call) => ({
  courses: recommended,
  unbid: openDemands(call.world).slice(0, 6),
  bided: [],
  projectNews: [],
  news: articles(call.world).slice(0, 4),
}))

const banners = seeded('banner', [
  { img: '/static/seed/banner-site.jpg' },
  { img: '/static/seed/banner-crew.jpg' },
  { img: '/static/seed/banner-bridge.jpg' },
]) satisfies BannerVO[]
const mallBanners = seeded('mall banner', [
  { img: '/static/seed/banner-mall.jpg', urlType: 0, url: 'pages/mall/home/SearchGoodsList/SearchGoodsList' },
  {
    img: '/static/seed/banner-course.jpg',
    urlType: 0,
    url: 'https://www.kestova.example/#pages/mall/my/myIntegral/IntegralDetails/IntegralDetails',
  },
]) satisfies BannerVO[]
get(Common.indexBanner, ({ input }) => (input.seatType === 'banner05' ? mallBanners : banners))

/** The rows to search for a keyword, by the number of their centre. */
const searched = new Map<number, (world: World) => object[]>([
  [1, (world) => listedCompanies(world).map(({ name }) => ({ name }))],
  [6, openDemands],
  [7, articles],
])
get(Common.appKeyword, ({ world, input }) => {
  const { keyword } = need(input, { keyword: '关键字' })
  const holds = (row: object) => Object.values(row).some((value) => String(value).includes(keyword))
  return [...searched].map(([type, rows]) => ({ type, num: rows(world).filter(holds).length })).filter(({ num }) => num)
})
