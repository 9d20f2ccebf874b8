import type { CmsCommentVO } from '@/api/content'
import { LegalCenter, type ConsultCommentVO } from '@/api/legalCenter'
import type { ApiResult } from '@/api/types'
import { $http, requireData, rowsOf } from '@/utils/request'

/** Whom a comment answers. */
export interface Answered {
  /** Of the comment, and of who wrote it. */
  id: string
  userId: string
  name: string
}
type Said = Pick<CmsCommentVO | ConsultCommentVO, 'id' | 'commentText' | 'commentUserId'>

/** What stands in the place of a name when nobody is answered. */
export const author = '（作者）'

export interface CommentWay {
  /** `id` is that of the question or article. */
  post: (id: string, commentText: string, to?: Answered) => Promise<ApiResult | undefined>
  /** What has arrived. */
  newest: (id: string) => Promise<Said[]>
  /** A tap on a comment answers it, or begins one of one's own. */
  tap?: 'answer' | 'write'
  done: string
  placeholder?: string
  /** Asks for words. */
  missing?: string
}
const question: CommentWay = {
  post: (consultId, commentText, to) =>
    $http.post(LegalCenter.comment_add, {
      consultId,
      commentText,
      name: to?.name ?? author,
      byReplyCommentId: to?.id,
      byReplyUserName: to?.name,
    }),
  async newest(id) {
    const { commentsAnswer, comments } = requireData(await $http.get(LegalCenter.consult_detail, { id }))
    return [...rowsOf(commentsAnswer), ...rowsOf(comments)].flatMap((top) => [top, ...rowsOf(top.children)])
  },
  done: '评论成功',
}
const article: Pick<CommentWay, 'post' | 'newest'> = {
  post: (parentId, commentText, to) =>
    $http.post(LegalCenter.addComment, {
      commentType: 1,
      parentId,
      commentText,
      name: to?.name ?? author,
      byReplyUserId: to?.userId,
      byReplyUserName: to?.name,
    }),
  newest: async (parentId) =>
    rowsOf(
      requireData(await $http.get(LegalCenter.getCommentList, { current: 1, size: 10, parentId, commentType: 1 })),
    ),
}

/** What one can say something about. */
export const commentKinds = {
  question,
  news: { ...article, done: '评论成功' },
  template: { ...article, tap: 'answer', done: '发送成功', missing: '评论内容不能为空' },
  video: {
    ...article,
    tap: 'write',
    done: '发送成功',
    placeholder: '这里可以写评论哦！',
    missing: '评论内容不能为空',
  },
} satisfies Record<string, CommentWay>
export type CommentKind = keyof typeof commentKinds
