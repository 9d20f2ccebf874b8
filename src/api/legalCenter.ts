import { Consulting } from './consulting.ts'
import { Content } from './content.ts'
import { path } from './path.ts'
import type { PageVO } from './types.ts'

export interface LawyerVO {
  id?: string
  userId: string
  avatar?: string
  username: string
  mobile?: string
  presentPost?: string
  licenseRegionNames?: string
  licenseWorkingYears?: number
  /** Fields, joined by "," */
  beGoodAt?: string
  licenseNo?: string
  /** The office's name. */
  lawFirmId?: string
  email?: string
  licenseDetailedAddress?: string
  /** HTML. */
  professionalAchievement?: string
  school?: string
  educationName?: string
}

export interface ConsultClassifyVO {
  id: string
  name: string
}

/** A public question, or an addition to one. */
export interface LegalConsultVO {
  id: string
  /** The full text of the question. */
  title: string
  classifyId?: string
  classifyName?: string
  /** Links of pictures, joined by "," */
  covers?: string
  browseNum?: number
  commentNum?: number
  authorId?: string
  createTime?: string
  updateTime?: string
  /** Additions to the question. */
  children?: LegalConsultVO[]
  /** Answers by lawyers, and by others. */
  commentsAnswer?: ConsultCommentVO[]
  comments?: ConsultCommentVO[]
}

export interface ConsultCommentVO {
  id: string
  commentUserId: string
  username: string
  avatar?: string
  lawyered?: boolean
  licenseWorkingYears?: number
  presentPost?: string
  beGoodAt?: string
  mobile?: string
  commentText: string
  createTime?: string
  byReplyUsername?: string
  children?: ConsultCommentVO[]
}

/** The signed-in user's account in the legal centre. */
export interface LegalMineVO {
  userId?: string
  avatar?: string
  username?: string
  lawyered?: boolean
  presentPost?: string
}

export const LegalCenter = {
  lawyer_list: path<PageVO<LawyerVO>>('/api/legal/lawyer/list'),
  lawyer_details: path<LawyerVO>('/api/legal/lawyer/detail'),
  manager_list: Content.articles,

  type_list: path<ConsultClassifyVO[]>('/api/legal/consult/classify/list'),
  consult_list: path<PageVO<LegalConsultVO>>('/api/legal/consult/list'),
  consult_list_mine: path<PageVO<LegalConsultVO>>('/api/legal/consult/list/mine'),
  consult_save: path<null>('/api/legal/consult/save'),
  consult_detail: path<LegalConsultVO>('/api/legal/consult/detail'),
  comment_add: path<null>('/api/legal/consult/comment/save'),

  room_list: Consulting.rooms,

  getClassification: Content.categories,
  collect: Content.collect,
  getCommentList: Content.comments,
  addComment: Content.addComment,
  getLibraryList: Content.documents,
  getContentList: Content.articles,
  getContentDetail: Content.article,
  /** Counts a download, by the document's `fileName`. */
  addDown: path<null>('/api/cms/library/add/down'),

  mine_info: path<LegalMineVO>('/api/legal/mine/info'),
  /** Questions that the signed-in user has answered. */
  mine_consult: path<PageVO<LegalConsultVO>>('/api/legal/mine/consult'),

  // Provided by the service but not used by the app
  manager_info: Content.article,
  comment_list: Content.comments,
  room_save: Consulting.newRoom,
  consulting_list: Consulting.messages,
  consulting_save: Consulting.send,
  getFormat: Content.documentTypes,
  getLibraryDetail: Content.document,
}
