import { WorkplaceShow, type NewComment } from '@/api/workplaceShow'
import type { PageQuery } from '@/composables/lists/usePagedList'
import { $http, recordOf, requireData } from '@/utils/request'
import { tellPost } from './said'

/** A post lies in the feeds or in a circle, which have paths of their own. `free` leaves visitors to the service. */
export const postKinds = {
  feed: {
    free: false,
    read: (id: string) => $http.get(WorkplaceShow.contentDetail, { id }),
    like: (parentId: string) => $http.post(WorkplaceShow.likeSave, { parentId }),
    comments: (parentId: string, page: PageQuery) => $http.get(WorkplaceShow.commentList, { ...page, parentId }),
    comment: (_: string, comment: NewComment) => $http.post(WorkplaceShow.commentSave, comment),
  },
  circle: {
    free: true,
    read: (id: string) => $http.get(WorkplaceShow.circleDetail, { id }),
    like: (id: string) => $http.get(WorkplaceShow.circleArticleUp, { id }),
    comments: (contentId: string, page: PageQuery) => $http.get(WorkplaceShow.getCommentCircle, { ...page, contentId }),
    comment: (contentId: string, comment: NewComment) =>
      $http.post(WorkplaceShow.toCommentCircle, { contentId, ...comment }),
  },
}
export type PostKind = keyof typeof postKinds

/** Asks how a post stands; every card that shows it hears of it. */
export async function lookAgain(kind: PostKind, id: string) {
  const post = recordOf(requireData(await postKinds[kind].read(id)))
  tellPost(post)
  return post
}
