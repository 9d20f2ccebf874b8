// Lectures for companies, with sign-up.
import { CompanyCenter, type OpenClassVO } from '../../../src/api/companyCenter.ts'
import { signedIn } from '../../accounts.ts'
import { daysAgo, get, need, now, one, page, post, records, Refusal, seedId, table, where } from '../../kit.ts'

const categories = ['资质管理', '项目管理', '财税合规', '法务风控', '安全质量'].map((name) => ({
  id: seedId(`lecture category ${name}`),
  name,
}))
get(CompanyCenter.categoryList, ({ input }) => page(categories, input))

interface Lecture extends OpenClassVO {
  categoryId?: string
  /** Days from today to its first and last day. */
  from: number
  to: number
}

// Columns: category, first and last day from today, 0 online, price in fen, picture, name, organiser, place.
const lines = `
0 12 12 1 0 hall 资质动态核查怎么查、怎么备 贵州省建筑业讲师团 贵阳市观山湖区会展城B座3楼
1 20 21 1 68000 site 项目经理的成本一张表 砺垣建设学院 贵阳市南明区花果园大街7号
2 6 6 0 1990 facade 建筑企业异地施工的增值税预缴 黔砚财税课堂 线上直播
3 9 9 0 0 steel 工程款催收：从函件到诉讼 贵州建工律师沙龙 线上直播
4 15 16 1 39900 brick 危大工程专项方案与专家论证 穹屿监理公开课 遵义市汇川区人民路168号
0 -2 5 0 0 estate 资质升级的人员与业绩准备 贵州省建筑业讲师团 线上直播
1 -1 30 0 12800 bridge 施工进度计划与工期索赔 - 线上直播
4 -3 3 1 0 steel 冬期施工质量安全观摩 垒川项目观摩组 毕节市七星关区高铁站前广场工地
2 -10 -10 0 0 hall 农民工工资专户与个税申报 黔砚财税课堂 线上直播
3 -24 -24 1 29900 facade 分包合同里的十个坑 贵州建工律师沙龙 贵阳市云岩区北京路96号
1 -40 -39 1 88000 pipes 中小企业项目管理制度搭建 砺垣建设学院 安顺市西秀区迎宾大道88号
4 -66 -66 0 0 site 塔吊事故案例复盘 - 线上直播`

const day = (offset: number) => daysAgo(-offset).slice(0, 10)

const lectures = records(() =>
  table(lines).map(([category, first, last, ynOffline, price, photo, name = '', organize, address], i): Lecture => {
    const [from, to] = [Number(first), Number(last)]
    const maxStudent = 60 + (i % 4) * 40
    const thumbnail = `/static/seed/work-${photo}.jpg`
    return {
      id: seedId(`lecture ${i}`),
      categoryId: categories[Number(category)]?.id,
      from,
      to,
      name,
      thumbnail,
      ynOffline: Number(ynOffline),
      organize,
      price: Number(price),
      createTime: daysAgo(20 - from, '10:00:00'),
      activeTime: i % 5 === 3 ? '' : `${day(from)} 14:00 至 ${day(to)} 17:00`,
      // One can still join an online lecture while it is running.
      endTime: `${day(ynOffline === '0' ? to : from - 1)} 18:00:00`,
      address,
      maxStudent,
      studyNum: Math.min(maxStudent, 18 + ((i * 23) % 90)),
      introduction: `<h3>适合谁听</h3><p>建筑企业负责人、项目经理以及经营、技术岗位的同事。</p><h3>讲什么</h3><ul><li>政策要求与常见误区</li><li>来自贵州工地的真实案例</li><li>可以直接带走的表格与清单</li></ul><p><img src="${thumbnail}" alt=""></p><p>请提前十分钟到场，资料在课后发送。</p>`,
    }
  }),
)

/** The filter's values: upcoming, running, over. */
const stateOf = ({ from, to }: Lecture) => (from > 0 ? 0 : to >= 0 ? 1 : 2)

get(CompanyCenter.openList, ({ world, input: { categoryId, status = '', ...input } }) =>
  page(
    where(lectures(world), { categoryId }).filter((lecture) => !status || stateOf(lecture) === Number(status)),
    input,
  ),
)
get(CompanyCenter.openDetails, ({ world, input }) => one(lectures(world), input.id, '课程不存在'))

/** Who signs up twice takes two places. */
post(CompanyCenter.enter2, (call) => {
  signedIn(call)
  const { clazzId } = need(call.input, { username: '姓名', userPhone: '电话' })
  const lecture = one(lectures(call.world), clazzId, '课程不存在')
  if (lecture.endTime! < now()) throw new Refusal('报名已截止')
  if (lecture.studyNum >= lecture.maxStudent) throw new Refusal('名额已满')
  lecture.studyNum++
})
