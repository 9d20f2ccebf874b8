// The favourites of the first account, from all areas.
import { UserCenter, type CollectVO } from '../../../src/api/userCenter.ts'
import { own } from '../../accounts.ts'
import { get, page, post, records, remove, seedId, seedText, table, where } from '../../kit.ts'

/** What an item's own area knows about it. */
const details: Record<string, (i: number) => CollectVO['content']> = {
  vuzu: (i) => ({ price: 1850 + i * 630, salesSum: 8640 + i * 397, collectSum: 342 + i * 61 }),
  kpzx_vod: (i) => ({ price: 9900 + i * 5000, tip: '每节课配图纸和练习' }),
  kpzx_live: () => ({ tip: '现场讲解', watch: 1286 }),
  kpzx_paper: () => ({ categoryName: '一级建造师', subjectName: '建设工程法规' }),
  jszx: (i) => ({ createTime: '2026-03-18 09:30:00', downloadNum: 137 * i, annexSize: 412_000 * i, pageNum: 7 * i }),
}
const terms = { salaryValue: '8000元-10000元', educationValue: '高中', workingYearsValue: '3-5年' }

// Columns: kind, picture, title, a text or an address, who wrote it.
const collections = records(() =>
  table(seedText('collections')).map(
    ([moduleType = '', cover, title = '', text, author], i): CollectVO & { userId: string } => ({
      id: seedId(`collection ${i}`),
      userId: seedId('罗建国'),
      moduleType,
      name: title,
      content: {
        id: seedId(`collected ${i}`),
        cover: cover && `/static/seed/${cover}.jpg`,
        title,
        abstractText: text,
        author,
        browseNum: 320 + i * 57,
        commentNum: i,
        orderNo: `ZW${1000 + i}`,
        ...details[moduleType]?.(i),
      },
      post: moduleType === 'rczx_post' ? { name: title, address: text, ...terms } : undefined,
    }),
  ),
)
get(UserCenter.collectList, (call) =>
  page(where(own(call, collections(call.world)), { moduleType: call.input.moduleType }), call.input),
)
post(UserCenter.collectRemove, (call) => {
  remove(collections(call.world), String(call.input.ids).split(','), own(call, collections(call.world)))
})
