import { Common, type ArticleVO, type BannerVO } from '../../../src/api/common.ts'
import { daysAgo, get, need, records, seeded, table, thisYear, type World } from '../../kit.ts'
import { listedCompanies } from '../companies/companies.ts'
import { recommended } from '../exam/courses.ts'
import { openDemands } from '../projects/projects.ts'

// A line: days ago, how often it was read, source, title, picture.
const articleLines = table(`
1 1268 工地技术 冬期混凝土施工：入模温度与养护的六个要点 slab
2 3941 考试资讯 ${thisYear}年度二级建造师考试成绩查询安排
4 756 项目现场 装配式桥梁在山区公路的应用：一座大桥的施工日记 bridge
7 502 - 劳务实名制考勤常见问题解答`)

const articles = records(() =>
  seeded(
    'article',
    articleLines.map(([days, browseNum, source, title = '', picture]): Omit<ArticleVO, 'id'> => ({
      title,
      source,
      browseNum: Number(browseNum),
      createTime: daysAgo(Number(days)),
      cover: picture && `/static/seed/news-${picture}.jpg`,
    })),
  ),
)

get(Common.indexMoble, ({ world }) => ({
  courses: recommended,
  unbid: openDemands(world).slice(0, 6),
  bided: [],
  projectNews: [],
  news: articles(world),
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

/** The rows that a keyword is looked for in, by the number of their centre. */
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
