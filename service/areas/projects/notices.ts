/*
 * Makes up 48 tender notices and answers the notice query from them. The dictionaries supply the
 * notice types and sources, `works` supplies the projects, and `body` turns one project into the
 * HTML that becomes the notice's content. The list is built through `records` for a world, and a
 * request then only filters and pages it.
 */
import { ProjectCenter, type Attachment, type BiddingNoticeVO } from '../../../src/api/projectCenter.ts'
import { daysAgo, get, page, records, seeded, table, where } from '../../kit.ts'
import { dictTree } from '../common/dictionaries.ts'

// Columns: what is built, branch, 万元.
const works = table(`
观山湖区第二实验小学教学楼 房屋建筑 3860
清镇市至站街镇道路改造 市政道路 7420
红枫湖饮用水源地截污管网 给排水 2190
乌当区人民医院住院部幕墙 装饰装修 1275
龙里县工业园标准厂房 房屋建筑 9630
湄潭县高标准农田排灌渠 水利 1840
威宁县农村公路安全防护 公路 960
镇远古城消防设施提升 消防 715`)

const firms = ['垒川市政路桥工程有限公司', '川黔装配科技有限公司', '黔岫幕墙装饰工程有限公司']

/** The text of a notice: the tender, or its result. */
function body(name: string, branch: string, price: number, type: string) {
  const row = (...cells: (string | number)[]) => `<tr>${cells.map((cell) => `<td>${cell}</td>`).join('')}</tr>`
  // The offers are 94, 96 and 98 percent of the price limit, so the lowest ranks first: for 3860
  // they are 3628.40, 3705.60 and 3782.80.
  const ranking = firms.map((firm, i) => row(i + 1, firm, (price * (0.94 + i / 50)).toFixed(2))).join('')
  const facts = `<p>${name}工程已由主管部门批准建设，建设资金已落实，现发布${type}。</p>
<h3>一、项目概况</h3><p>专业类别：${branch}<br>最高投标限价：${price}万元<br>计划工期：${120 + (price % 240)}日历天</p>`
  // A type with neither word gets the requirements for bidders; with either one, the text ends in
  // the ranking table.
  if (!/候选|结果/.test(type))
    return `${facts}<h3>二、投标人资格</h3><ul><li>具备${branch}相应资质和有效的安全生产许可证</li><li>项目经理具备注册建造师资格，且无在建项目</li><li>不接受联合体投标</li></ul>`
  return `${facts}<h3>二、评标结果</h3><table><tr><th>名次</th><th>投标人</th><th>报价（万元）</th></tr>${ranking}</table>`
}

const attachments: Attachment[] = [
  { name: '工程量清单.xlsx', url: '/api/files/documents/bill-of-quantities.xlsx' },
  { name: '投标须知.txt', url: '/api/files/documents/safety-notes.txt' },
]

const labels = (code: string) => dictTree(code).map(({ dictValue }) => dictValue)

const notices = records((): BiddingNoticeVO[] => {
  const types = labels('biding_reptile_in_type')
  const sources = labels('biding_reptile_source')
  return seeded(
    'notice',
    Array.from({ length: 48 }, (_, i) => {
      const [work, branch = '', price] = works[i % works.length]!
      // Every round of eight works moves the type on by one more step: for i = 8 the index before
      // the remainder is 9, not 8.
      const inTypeName = types[(i + Math.floor(i / 8)) % types.length]!
      // Works 0 to 7 have no suffix, 8 to 15 get 二期, 16 to 23 get 附属, and 24 starts again without
      // one.
      const name = `${work}${['', '二期', '附属'][Math.floor(i / 8) % 3]}`
      return {
        title: `${name}工程${inTypeName}`,
        inTypeName,
        source: sources[(i * 3) % sources.length]!,
        createTime: daysAgo(i / 2, '10:12:00'),
        docRelTime: daysAgo(i / 2 + 1, '17:00:00'),
        content: body(name, branch, Number(price), inTypeName),
        attachmentList: JSON.stringify(i % 2 ? [] : attachments),
      }
    }),
  )
})

get(ProjectCenter.infoGetInfo, ({ world, input }) => {
  const { id, inTypeName, source } = input
  return page(where(notices(world), { id, inTypeName, source }), input)
})
