import type { CollectVO } from '@/api/userCenter'
import { $base } from '@/config/base'
import { formatbytes } from '@/utils/filters'
import { formatDate } from '@/utils/tool'

type Details = NonNullable<CollectVO['content'] & CollectVO['post']>

interface Kind {
  type: string
  tab: string
  /** Shown instead of a picture. */
  icon?: string
  /** The path on the mobile website, or with `root` on its host. */
  page: string
  root?: boolean
  query: (item: CollectVO) => Record<string, string | undefined>
  /** Short texts below the name. The card leaves out empty ones. */
  facts: (details: Details) => (string | undefined)[]
  hasPrice?: boolean
}
const ifAny = (count: unknown, text: string) => (Number(count) > 0 ? text : undefined)
const byId = ({ content }: CollectVO) => ({ id: content?.id })

export const collectionKinds: Kind[] = [
  {
    type: 'vuzu',
    tab: '建筑商城',
    page: '',
    query: byId,
    facts: ({ salesSum, collectSum }) => [ifAny(salesSum, `销量${salesSum}`), ifAny(collectSum, `${collectSum}已收藏`)],
    hasPrice: true,
  },
  {
    type: 'kpzx_vod',
    tab: '点播课',
    page: '/px/#/pages/videoTab/detile/demandDetile',
    root: true,
    query: byId,
    facts: ({ tip }) => [tip],
    hasPrice: true,
  },
  {
    type: 'kpzx_paper',
    tab: '试卷题目',
    icon: 'ic_kaoj',
    page: '/px/#/pages/brushModelTest/practiceTest',
    root: true,
    query: ({ content }) => ({ typeEnname: 'PRACTOSE', paperId: content?.id, title: content?.title }),
    facts: ({ categoryName, subjectName }) => [categoryName, subjectName],
  },
  {
    type: 'kpzx_live',
    tab: '直播回放',
    page: '/px/#/pages/videoTab/detile/backLiveDetile',
    root: true,
    query: byId,
    facts: ({ tip, watch }) => [tip, ifAny(watch, `${watch}人已看`)],
  },
  {
    type: 'jszx',
    tab: '文库',
    icon: 'ic_wenku',
    page: '/px/#/pages/videoTab/detile/backLiveDetile',
    query: byId,
    facts: ({ createTime, downloadNum, annexSize, pageNum }) => [
      formatDate(createTime, 'yyyy-MM-dd'),
      ifAny(downloadNum, `下载${downloadNum}次`),
      ifAny(annexSize, formatbytes(annexSize)),
      ifAny(pageNum, `${pageNum}页`),
    ],
  },
  {
    type: 'zxzx',
    tab: '咨询',
    page: '/zxzx/#/pages/detail/detail',
    query: byId,
    facts: ({ author, browseNum = 0, commentNum = 0 }) => [
      author || '无名氏',
      `${browseNum} 浏览`,
      `${commentNum} 评论`,
    ],
  },
  {
    type: 'rczx_post',
    tab: '职位',
    page: '/yhzx/#/pages/recruit/recruitDetile',
    query: ({ content }) => ({ orderNo: content?.orderNo }),
    facts: ({ address, educationValue, workingYearsValue }) => [address, educationValue, workingYearsValue],
  },
]
export const kindOf = ({ moduleType }: CollectVO) => collectionKinds.find(({ type }) => type === moduleType)

/** The page of the item on the website. */
export function addressOf(item: CollectVO) {
  const kind = kindOf(item)
  if (!kind) return
  const site = kind.root ? $base.website.split('/h5')[0]! : $base.website
  const query = Object.entries(kind.query(item)).map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`)
  return `${site}${kind.page}?${query.join('&')}`
}
