import type { CmsCommentVO } from '@/api/content'
import { LegalCenter, type ConsultCommentVO } from '@/api/legalCenter'
import { known } from '@/composables/actions/sendNew'
import { rowsOf } from '@/utils/received'
import { $http } from '@/utils/request'

/** Whom a comment answers. */
export interface Answered {
  /** Of the comment, and of who wrote it. */
  id: string
  userId: string
  name: string
}
type Said = Pick<CmsCommentVO | ConsultCommentVO, 'commentText' | 'commentUserId' | 'createTime'>

/** What stands in the place of a name when nobody is answered. */
export const author = '（作者）'

/** A comment stands below a question or an article, which have paths of their own. `newest` tells what has arrived. */
export const commentKinds = {
  question: {
    post: (consultId: string, commentText: string, to?: Answered) =>
      $http.post(LegalCenter.comment_add, {
        consultId,
        commentText,
        name: to?.name ?? author,
        byReplyCommentId: to?.id,
        byReplyUserName: to?.name,
      }),
    async newest(id: string): Promise<Said[]> {
      const { commentsAnswer, comments } = known(await $http.get(LegalCenter.consult_detail, { id }))
      return [...rowsOf(commentsAnswer), ...rowsOf(comments)].flatMap((top) => [top, ...rowsOf(top.children)])
    },
  },
  article: {
    post: (parentId: string, commentText: string, to?: Answered) =>
      $http.post(LegalCenter.addComment, {
        commentType: 1,
        parentId,
        commentText,
        name: to?.name ?? author,
        byReplyUserId: to?.userId,
        byReplyUserName: to?.name,
      }),
    newest: async (parentId: string): Promise<Said[]> =>
      rowsOf(known(await $http.get(LegalCenter.getCommentList, { current: 1, size: 10, parentId, commentType: 1 }))),
  },
}
