import { path } from './path.ts'
import type { PageVO } from './types.ts'

/** A post with pictures or a video, or the card of a project demand among the posts. */
export interface CareerShowContentVO {
  id: string
  userId: string
  avatar?: string
  userName?: string
  /** The author's name, in posts of a circle. */
  username?: string
  companyName?: string
  /** The author's job, in words. */
  jobsClassKey?: string
  /** Plain text. */
  title: string
  /** Links of pictures, joined by "," */
  url?: string
  video?: string
  createTime: string
  commentNum: number
  likeNum: number
  /** By the signed-in user. */
  liked: boolean
  /** Whether the signed-in user follows the author. */
  followed: boolean
  /** False for the card of a demand. The following fields belong only to these. */
  careerShowed: boolean
  /** 8 hides the line above the card. */
  moduleConstant?: number
  /** HTML. */
  content?: string
  region?: string
  /** In yuan, or in words. */
  amount?: string | number
  /** The part of the app that the card comes from. */
  moduleTxt?: string
  /** The demand. */
  outId?: string
  circleId?: string
}

/** The fields of a new post. */
export type PostText = Pick<CareerShowContentVO, 'title'> & { url: string; video: string }

export interface CareerShowCommentVO {
  id: string
  userId: string
  /** The post. */
  parentId: string
  /** The post, in circles. */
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
  /** The author of the comment that this replies to. */
  replyUserName?: string
  companyName?: string
  commentText: string
  updateTime: string
}
/** In comments that are no reply, the ids of the other comment and its author are empty. */
export interface NewComment {
  parentId: string
  contentId?: string
  replyCommentId: string
  replyUserId: string
  commentText: string
}

/** 1: everybody can join, 2: the administrator has to approve. */
export type CirclePrivacy = 1 | 2
/** 0: has asked to join, 1: member, 4: administrator, others: no member. */
export type CircleRelation = 0 | 1 | 2 | 3 | 4 | 5 | 6

export interface CircleVO {
  id: string
  name: string
  avatar?: string
  circleSynopsis?: string
  memberSize: number
  examined: CirclePrivacy
  /** Of the signed-in user. */
  type: CircleRelation
  /** The administrator. */
  userId: string
  adminAvatar?: string
}
export type NewCircle = Pick<CircleVO, 'name' | 'avatar' | 'circleSynopsis' | 'examined'> & { userIds?: string[] }

/** A request to join one of the user's circles. */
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
  /** By the signed-in user. */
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
  /** Toggles the like; `circleArticleUp` and `followSave` toggle, too. */
  likeSave: path<null>('/api/career/show/content/like/save'),
  commentList: path<PageVO<CareerShowCommentVO>>('/api/career/show/comment/list'),
  commentSave: path<null>('/api/career/show/comment/save'),

  followSave: path<null>('/api/career/show/follow/save'),
  /** Suggestions of users to follow. */
  recommendInfo: path<PageVO<ShowUserVO>>('/api/career/show/activityUserLog/list/no/follow'),
  myListFans: path<PageVO<ShowUserVO>>('/api/career/show/activityUserLog/list/fans'),
  myFollowInfo: path<PageVO<ShowUserVO>>('/api/career/show/activityUserLog/list/follow'),

  /** GET returns all circles; POST, under the name below, creates one. */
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
  /** Removes a member; `outToCircle` leaves the circle. */
  outCircle: path<null>(`${circles}/member/del`),
  outToCircle: path<null>(`${circles}/member/out`),

  getCircleArticleInfo: path<PageVO<CareerShowContentVO>>(`${circles}/content/list`),
  brushCircleContent: path<null>(`${circles}/content`),
  circleDetail: path<CareerShowContentVO>(`${circles}/content/detail`),
  circleArticleUp: path<null>(`${circles}/content/like`),
  delCircleInfo: path<null>(`${circles}/content/remove`),
  getCommentCircle: path<PageVO<CareerShowCommentVO>>(`${circles}/comment/list`),
  toCommentCircle: path<null>(`${circles}/comment/save`),

  // Provided by the service but not used by the app
  replyListMine: path('/api/career/show/comment/list/reply/mine'),
  replyMineListDel: path('/api/career/show/comment/del'),
  contentRemove: path('/api/career/show/content/remove'),
  getArticleInfo: posts,
  recommendListNew: path('/api/career/show/activityUserLog/list/new'),
  signinSave: path('/api/career/show/signin/save'),
  delCommentCircle: path(`${circles}/comment/remove`),
}
