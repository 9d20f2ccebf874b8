import type { CareerShowContentVO } from '@/api/workplaceShow'
import { formatDate } from '@/utils/tool'
import type { PostKind } from './postKinds'

type Post = CareerShowContentVO
type FootPart = 'time' | 'comments' | 'likes'

export interface Skin {
  kind: PostKind
  /** The line below the author's name. */
  subtitle: (post: Post) => string
  /** A tap on the author opens their profile. */
  canOpenAuthor?: boolean
  /** The text of the follow button. Without it, there is none. */
  followText?: string
  /** The page that a tap on the card opens. */
  page?: PagePath
  /** Shows posts about demands with a link to the demand. */
  showDemands?: boolean
  /** Longer texts are cut. */
  maxLength?: number
  /** Adds a frame of the video to the pictures. */
  withVideoFrames?: boolean
  foot: FootPart[]
  /** The parts of the foot that are buttons. */
  buttons?: FootPart[]
}

const facts = (...facts: (string | undefined)[]) => facts.filter(Boolean)
const jobOf = ({ companyName, jobsClassKey }: Post) => facts(companyName, jobsClassKey).join('--')
const dateOf = ({ createTime }: Post) => formatDate(createTime, 'yyyy.MM.dd')
const jobAndDate = (post: Post) => facts(post.jobsClassKey, dateOf(post)).join(' ')

const showPage = 'pages/WorkplaceShow/details/index'

/** How each page shows posts. */
export const skins = {
  feed: {
    kind: 'feed',
    subtitle: jobOf,
    canOpenAuthor: true,
    page: showPage,
    foot: ['time', 'comments', 'likes'],
    buttons: ['likes'],
  },
  talentFeed: {
    kind: 'feed',
    subtitle: jobAndDate,
    canOpenAuthor: true,
    followText: '关注',
    page: 'pages/TalentCenter/workShow/detail',
    showDemands: true,
    maxLength: 100,
    foot: ['likes', 'comments'],
    buttons: ['likes'],
  },
  circle: {
    kind: 'circle',
    subtitle: jobOf,
    page: 'pages/WorkplaceShow/details/circleIndex',
    withVideoFrames: true,
    foot: ['comments', 'likes'],
    buttons: ['likes'],
  },
  person: {
    kind: 'feed',
    subtitle: (post) => facts(post.companyName, post.jobsClassKey || '自由职业者', dateOf(post)).join(' '),
    page: showPage,
    showDemands: true,
    withVideoFrames: true,
    foot: ['likes', 'comments'],
  },
  own: {
    kind: 'feed',
    subtitle: jobOf,
    page: showPage,
    withVideoFrames: true,
    foot: ['comments', 'likes'],
  },
  details: {
    kind: 'feed',
    subtitle: jobOf,
    canOpenAuthor: true,
    followText: '+关注',
    showDemands: true,
    withVideoFrames: true,
    foot: ['time'],
  },
  circleDetails: {
    kind: 'circle',
    subtitle: jobOf,
    canOpenAuthor: true,
    followText: '+关注',
    withVideoFrames: true,
    foot: ['time'],
  },
  talentDetails: {
    kind: 'feed',
    subtitle: jobAndDate,
    canOpenAuthor: true,
    followText: '关注',
    showDemands: true,
    withVideoFrames: true,
    foot: ['likes', 'comments'],
    buttons: ['likes', 'comments'],
  },
} satisfies Record<string, Skin>
export type SkinName = keyof typeof skins
