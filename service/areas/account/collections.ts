// The favourites of the first account, from all areas.
import { UserCenter, type CollectVO } from '../../../src/api/userCenter.ts'
import { own } from '../../accounts.ts'
import { get, page, post, records, remove, seedId, seedText, table, where } from '../../kit.ts'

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
      },
      post: moduleType === 'rczx_post' ? { name: title, address: text } : undefined,
    }),
  ),
)
get(UserCenter.collectList, (call) =>
  page(where(own(call, collections(call.world)), { moduleType: call.input.moduleType }), call.input),
)
post(UserCenter.collectRemove, (call) => {
  remove(collections(call.world), String(call.input.ids).split(','), own(call, collections(call.world)))
})
