/*
 * Feeds the home page with courses, news and open demands in one answer, serves its banners, and
 * counts for a keyword how many rows match in each centre. Courses and articles are kept per world
 * and defined here, while demands and companies come from their own modules. The search reads the
 * same articles and demands as the home page, so both reflect the same rows.
 */
import { Common, type ArticleVO, type BannerVO, type CourseVO } from '../../src/api/common.ts'
import { daysAgo, get, need, records, seeded, type World } from '../kit.ts'
import { listedCompanies } from './companies.ts'
import { openDemands } from './projects.ts'

/**
 * Thumbnails are written as short names and turned into paths at the end: "rebar" gives
 * /static/seed/course-rebar.jpg.
 */
const courses = records((): CourseVO[] =>
  seeded('course', [
    { name: '一级建造师《建设工程项目管理》系统精讲', thumbnail: 'site', price: 68000, studies: 3126 },
    { name: '二级建造师《建筑工程管理与实务》考前冲刺', thumbnail: 'steel', price: 39900, studies: 2874 },
    { name: '一级造价工程师《案例分析》真题逐题讲', thumbnail: 'towers', price: 52000, studies: 1540 },
    { name: '平法识图：从钢筋图集到下料单', thumbnail: 'rebar', price: 1990, studies: 4218 },
    { name: '安全员C证继续教育（房建）', thumbnail: 'hall', price: 0, studies: 6035 },
    { name: '砌体工程质量通病与防治', thumbnail: 'brick', price: 0, studies: 987 },
  ]).map((course) => ({ ...course, thumbnail: `/static/seed/course-${course.thumbnail}.jpg` })),
)

/**
 * Written from newest to oldest, and nothing here sorts them, so a new article belongs at the
 * place its date calls for. The cover and source may be missing.
 */
const articles = records((): ArticleVO[] =>
  seeded('article', [
    {
      title: '冬期混凝土施工：入模温度与养护的六个要点',
      source: '工地技术',
      browseNum: 1268,
      createTime: daysAgo(1),
      cover: '/static/seed/news-slab.jpg',
    },
    { title: '2026年度二级建造师考试成绩查询安排', source: '考试资讯', browseNum: 3941, createTime: daysAgo(2) },
    {
      title: '装配式桥梁在山区公路的应用：一座大桥的施工日记',
      source: '项目现场',
      browseNum: 756,
      createTime: daysAgo(4),
      cover: '/static/seed/news-bridge.jpg',
    },
    { title: '劳务实名制考勤常见问题解答', browseNum: 502, createTime: daysAgo(7) },
  ]),
)

// Shows at most the first six open demands. bided and projectNews are sent as empty lists, so a
// client can loop over them as over the others.
get(Common.indexMoble, ({ world }) => ({
  courses: courses(world),
  unbid: openDemands(world).slice(0, 6),
  bided: [],
  projectNews: [],
  news: articles(world),
}))

/**
 * `satisfies` checks the rows against BannerVO while keeping their own narrower type.
 */
const banners = seeded('banner', [
  { img: '/static/seed/banner-site.jpg' },
  { img: '/static/seed/banner-crew.jpg' },
  { img: '/static/seed/banner-bridge.jpg' },
]) satisfies BannerVO[]
get(Common.indexBanner, () => banners)

/** The rows that a keyword is looked for in, by the number of their centre. */
const searched = new Map<number, (world: World) => object[]>([
  [1, (world) => listedCompanies(world).map(({ name }) => ({ name }))],
  [6, openDemands],
  [7, articles],
])
get(Common.appKeyword, ({ world, input }) => {
  const { keyword } = need(input, { keyword: '关键字' })
  // Looks in every field of a row as text, with upper and lower case kept apart. That is why
  // companies are cut down to their name in `searched`: other fields would count as hits too.
  const holds = (row: object) => Object.values(row).some((value) => String(value).includes(keyword))
  // Centres without a hit are dropped, so an unmatched keyword gives an empty list.
  return [...searched].map(([type, rows]) => ({ type, num: rows(world).filter(holds).length })).filter(({ num }) => num)
})
