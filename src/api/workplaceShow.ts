import { path } from './path.ts'
import type { PageVO } from './types.ts'

/** What someone shows of their work, or the card of a demand among such posts. A post holds pictures or a video. */
export interface CareerShowContentVO {
  id: string
  userId: string
  avatar?: string
  userName?: string
  /** The author's name in posts of a circle. */
  username?: string
  companyName?: string
  /** The author's job, in words. */
  jobsClassKey?: string
  /** As it was typed. */
  title: string
  /** Links of pictures, joined by "," */
  url?: string
  video?: string
  createTime: string
  commentNum: number
  likeNum: number
  /** By the caller, like `followed`, which tells of the author. */
  liked: boolean
  followed: boolean
  /** False on the card of a demand; what follows is only there. */
  careerShowed: boolean
  /** 8 leaves out the line above the card. */
  moduleConstant?: number
  /** Markup. */
  content?: string
  region?: string
  /** In yuan, or in words. */
  amount?: string | number
  /** Where the card comes from. */
  moduleTxt?: string
  /** The demand. */
  outId?: string
  circleId?: string
}

/** What a post is written with. */
export type PostText = Pick<CareerShowContentVO, 'title'> & { url: string; video: string }

export interface CareerShowCommentVO {
  id: string
  userId: string
  /** The post. */
  parentId: string
  /** The same, in a circle. */
  contentId?: string
  avatar?: string
  userName?: string
  companyName?: string
  commentText: string
  updateTime: string
  children?: CareerShowReplyVO[]
}
export interface CareerShowReplyVO {
  avatar?: string
  userName?: string
  /** Who was answered. */
  replyUserName?: string
  companyName?: string
  commentText: string
  updateTime: string
}
/** The answered comment and its author are empty texts in a new comment. */
export interface NewComment {
  parentId: string
  contentId?: string
  replyCommentId: string
  replyUserId: string
  commentText: string
}

/** 1 lets everybody in, 2 asks its administrator. */
export type CirclePrivacy = 1 | 2
/** 0 has asked to join, 1 is a member, 4 administers it; the others may ask. */
export type CircleRelation = 0 | 1 | 2 | 3 | 4 | 5 | 6

export interface CircleVO {
  id: string
  name: string
  avatar?: string
  circleSynopsis?: string
  memberSize: number
  examined: CirclePrivacy
  /** Of the caller. */
  type: CircleRelation
  /** The administrator. */
  userId: string
  adminAvatar?: string
}
export type NewCircle = Pick<CircleVO, 'name' | 'avatar' | 'circleSynopsis' | 'examined'> & { userIds?: string[] }

/** Someone who would like to join a circle of the caller's. */
export interface CircleApplyVO {
  id: string
  avatar?: string
  username?: string
  circleName: string
  updateTime: string
}

export interface ShowUserVO {
  userId: string
  avatar?: string
  userName?: string
  name?: string
  workJob?: string
  /** A year. */
  startWorkTime?: string | number
  /** Names of regions, joined by "," */
  regionValue?: string
  jobsClassKey?: string
  certTypeValue?: string
  /** By the caller. */
  followed?: boolean
}

const posts = path<PageVO<CareerShowContentVO>>('/api/career/show/content/list')
const circles = '/api/api-career/show/circle'

export const WorkplaceShow = {
  contentListNew: posts,
  contentListFollow: path<PageVO<CareerShowContentVO>>('/api/career/show/content/list/follow'),
  myContentList: path<PageVO<CareerShowContentVO>>('/api/career/show/content/list/mine'),
  contentDetail: path<CareerShowContentVO>('/api/career/show/content/detail'),
  contentSave: path<null>('/api/career/show/content/save'),
  contentUpdate: path<null>('/api/career/show/content/update'),
  /** Likes, and takes it back; so with `circleArticleUp` and `followSave`. */
  likeSave: path<null>('/api/career/show/content/like/save'),
  commentList: path<PageVO<CareerShowCommentVO>>('/api/career/show/comment/list'),
  commentSave: path<null>('/api/career/show/comment/save'),

  followSave: path<null>('/api/career/show/follow/save'),
  /** Whom the caller might like to follow. */
  recommendInfo: path<PageVO<ShowUserVO>>('/api/career/show/activityUserLog/list/no/follow'),
  myListFans: path<PageVO<ShowUserVO>>('/api/career/show/activityUserLog/list/fans'),
  myFollowInfo: path<PageVO<ShowUserVO>>('/api/career/show/activityUserLog/list/follow'),

  /** A GET lists all circles; a POST under the name below founds one. */
  getCircleInfo: path<PageVO<CircleVO>>(circles),
  createCircle: path<null>(circles),
  myJoinCircle: path<PageVO<CircleVO>>(`${circles}/join`),
  myCreateCircle: path<PageVO<CircleVO>>(`${circles}/mine`),
  getCircleInfoDetail: path<CircleVO>(`${circles}/info`),
  updateCircle: path<null>(`${circles}/update`),
  delCircle: path<null>(`${circles}/remove`),

  getCircleApply: path<PageVO<CircleApplyVO>>(`${circles}/member/list`),
  addCircle: path<null>(`${circles}/member/save`),
  agreeJoinCircle: path<null>(`${circles}/member/applyed`),
  noAgreeJoinCircle: path<null>(`${circles}/member/applyed/no`),
  /** Removes a member; with `outToCircle` one leaves. */
  outCircle: path<null>(`${circles}/member/del`),
  outToCircle: path<null>(`${circles}/member/out`),

  getCircleArticleInfo: path<PageVO<CareerShowContentVO>>(`${circles}/content/list`),
  brushCircleContent: path<null>(`${circles}/content`),
  circleDetail: path<CareerShowContentVO>(`${circles}/content/detail`),
  circleArticleUp: path<null>(`${circles}/content/like`),
  delCircleInfo: path<null>(`${circles}/content/remove`),
  getCommentCircle: path<PageVO<CareerShowCommentVO>>(`${circles}/comment/list`),
  toCommentCircle: path<null>(`${circles}/comment/save`),

  // Offered by the service, and not in use
  replyListMine: path('/api/career/show/comment/list/reply/mine'),
  replyMineListDel: path('/api/career/show/comment/del'),
  contentRemove: path('/api/career/show/content/remove'),
  getArticleInfo: posts,
  recommendListNew: path('/api/career/show/activityUserLog/list/new'),
  signinSave: path('/api/career/show/signin/save'),
  delCommentCircle: path(`${circles}/comment/remove`),
}
