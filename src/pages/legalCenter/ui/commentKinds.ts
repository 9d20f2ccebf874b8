import type { CmsCommentVO } from '@/api/content'
import { LegalCenter } from '@/api/legalCenter'
import type { ApiResult } from '@/api/types'
import { $http, requireData, rowsOf } from '@/utils/request'

/** The comment that the user replies to. */
export interface ReplyTarget {
  id: string
  /** Its author. */
  userId: string
  name: string
}
type Comment = Pick<CmsCommentVO, 'id' | 'commentText' | 'commentUserId' | 'byReplyUserName'>

/** The name to show when the comment is not a reply. */
export const author = '（作者）'

export interface CommentActions {
  /** `id` is the question or article. */
  post: (id: string, commentText: string, to?: ReplyTarget) => Promise<ApiResult | undefined>
  /** Loads the newest comments. */
  fetchNewest: (id: string) => Promise<Comment[]>
  /** Whether a tap on a comment replies to it, or starts a new one. */
  tap?: 'reply' | 'write'
  successText: string
  placeholder?: string
  /** Shown when the comment is empty. */
  emptyText?: string
}
const question: CommentActions = {
  post: (consultId, commentText, to) =>
    $http.post(LegalCenter.comment_add, {
      consultId,
      commentText,
      name: to?.name ?? author,
      byReplyCommentId: to?.id,
      byReplyUserName: to?.name,
    }),
  async fetchNewest(id) {
    const { commentsAnswer, comments } = requireData(await $http.get(LegalCenter.consult_detail, { id }))
    const all = [...rowsOf(commentsAnswer), ...rowsOf(comments)].flatMap((top) => [top, ...rowsOf(top.children)])
    return all.map((comment) => ({ ...comment, byReplyUserName: comment.byReplyUsername }))
  },
  successText: '评论成功',
}
const article: Pick<CommentActions, 'post' | 'fetchNewest'> = {
  post: (parentId, commentText, to) =>
    $http.post(LegalCenter.addComment, {
      commentType: 1,
      parentId,
      commentText,
      name: to?.name ?? author,
      byReplyUserId: to?.userId,
      byReplyUserName: to?.name,
    }),
  fetchNewest: async (parentId) =>
    rowsOf(
      requireData(await $http.get(LegalCenter.getCommentList, { current: 1, size: 10, parentId, commentType: 1 })),
    ),
}

/** What users can comment on. */
export const commentKinds = {
  question,
  news: { ...article, successText: '评论成功' },
  template: { ...article, tap: 'reply', successText: '发送成功', emptyText: '评论内容不能为空' },
  video: {
    ...article,
    tap: 'write',
    successText: '发送成功',
    placeholder: '这里可以写评论哦！',
    emptyText: '评论内容不能为空',
  },
} satisfies Record<string, CommentActions>
export type CommentKind = keyof typeof commentKinds
