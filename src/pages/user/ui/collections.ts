import type { CollectVO } from '@/api/userCenter'
import { $base } from '@/config/base'

interface Kind {
  type: string
  tab: string
  /** Shown instead of a picture. */
  icon?: string
  /** The path on the mobile website, or with `root` on its host. */
  page: string
  root?: boolean
  query: (item: CollectVO) => Record<string, string | undefined>
}
const byId = ({ content }: CollectVO) => ({ id: content?.id })

export const collectionKinds: Kind[] = [
  { type: 'vuzu', tab: '建筑商城', page: '', query: byId },
  {
    type: 'kpzx_vod',
    tab: '点播课',
    page: '/px/#/pages/videoTab/detile/demandDetile',
    root: true,
    query: byId,
  },
  {
    type: 'kpzx_paper',
    tab: '试卷题目',
    icon: 'ic_kaoj',
    page: '/px/#/pages/brushModelTest/practiceTest',
    root: true,
    query: ({ content }) => ({ typeEnname: 'PRACTOSE', paperId: content?.id, title: content?.title }),
  },
  {
    type: 'kpzx_live',
    tab: '直播回放',
    page: '/px/#/pages/videoTab/detile/backLiveDetile',
    root: true,
    query: byId,
  },
  {
    type: 'jszx',
    tab: '文库',
    icon: 'ic_wenku',
    page: '/px/#/pages/videoTab/detile/backLiveDetile',
    query: byId,
  },
  { type: 'zxzx', tab: '咨询', page: '/zxzx/#/pages/detail/detail', query: byId },
  {
    type: 'rczx_post',
    tab: '职位',
    page: '/yhzx/#/pages/recruit/recruitDetile',
    query: ({ content }) => ({ orderNo: content?.orderNo }),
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
