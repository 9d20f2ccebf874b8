import type { CareerShowContentVO } from '@/api/workplaceShow'
import { formatDate } from '@/utils/tool'
import type { PostKind } from './postKinds'

type Post = CareerShowContentVO
type FootPart = 'time' | 'comments' | 'likes'

export interface Skin {
  kind: PostKind
  /** The line under the author's name. */
  about: (post: Post) => string
  /** The author's page opens. */
  author?: boolean
  /** The words of the button that follows the author. */
  follow?: string
  /** What a tap on the card opens. */
  page?: PagePath
  /** Only a tap on what it shows does so, none on its words. */
  quiet?: boolean
  /** Demands are drawn as such, and lead there. */
  demands?: boolean
  /** Longer texts are cut; the page tells all. */
  limit?: number
  /** Among its pictures one also leafs through stills of its video. */
  stills?: boolean
  foot: FootPart[]
  /** What one can do at its foot. */
  taps?: FootPart[]
}

const facts = (...facts: (string | undefined)[]) => facts.filter(Boolean)
const employed = ({ companyName, jobsClassKey }: Post) => facts(companyName, jobsClassKey).join('--')
const day = ({ createTime }: Post) => formatDate(createTime, 'yyyy.MM.dd')
const dated = (post: Post) => facts(post.jobsClassKey, day(post)).join(' ')

const showPage = 'pages/WorkplaceShow/details/index'

/** One record, as each place draws it. */
export const skins = {
  feed: {
    kind: 'feed',
    about: employed,
    author: true,
    page: showPage,
    foot: ['time', 'comments', 'likes'],
    taps: ['likes'],
  },
  talentFeed: {
    kind: 'feed',
    about: dated,
    author: true,
    follow: '关注',
    page: 'pages/TalentCenter/workShow/detail',
    demands: true,
    limit: 100,
    foot: ['likes', 'comments'],
    taps: ['likes'],
  },
  circle: {
    kind: 'circle',
    about: employed,
    page: 'pages/WorkplaceShow/details/circleIndex',
    stills: true,
    foot: ['comments', 'likes'],
    taps: ['likes'],
  },
  person: {
    kind: 'feed',
    about: (post) => facts(post.companyName, post.jobsClassKey || '自由职业者', day(post)).join(' '),
    page: showPage,
    quiet: true,
    demands: true,
    stills: true,
    foot: ['likes', 'comments'],
  },
  own: {
    kind: 'feed',
    about: employed,
    page: showPage,
    stills: true,
    foot: ['comments', 'likes'],
  },
  details: {
    kind: 'feed',
    about: employed,
    author: true,
    follow: '+关注',
    demands: true,
    stills: true,
    foot: ['time'],
  },
  circleDetails: { kind: 'circle', about: employed, author: true, follow: '+关注', stills: true, foot: ['time'] },
  talentDetails: {
    kind: 'feed',
    about: dated,
    author: true,
    follow: '关注',
    demands: true,
    stills: true,
    foot: ['likes', 'comments'],
    taps: ['likes', 'comments'],
  },
} satisfies Record<string, Skin>
export type SkinName = keyof typeof skins
