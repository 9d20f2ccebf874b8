import { WorkplaceShow, type NewComment } from '@/api/workplaceShow'
import type { PageQuery } from '@/composables/lists/usePagedList'
import { $http, recordOf, requireData } from '@/utils/request'
import { postChanged } from './postEvents'

/** Posts in feeds and in circles have different endpoints. `allowGuests` sends likes of guests, too. */
export const postKinds = {
  feed: {
    allowGuests: false,
    read: (id: string) => $http.get(WorkplaceShow.contentDetail, { id }),
    // No change for lists: `postChanged` updates the cards.
    like: (parentId: string) => $http.post(WorkplaceShow.likeSave, { parentId }, { reports: false }),
    comments: (parentId: string, page: PageQuery) => $http.get(WorkplaceShow.commentList, { ...page, parentId }),
    comment: (_: string, comment: NewComment) => $http.post(WorkplaceShow.commentSave, comment),
  },
  circle: {
    allowGuests: true,
    read: (id: string) => $http.get(WorkplaceShow.circleDetail, { id }),
    like: (id: string) => $http.get(WorkplaceShow.circleArticleUp, { id }),
    comments: (contentId: string, page: PageQuery) => $http.get(WorkplaceShow.getCommentCircle, { ...page, contentId }),
    comment: (contentId: string, comment: NewComment) =>
      $http.post(WorkplaceShow.toCommentCircle, { contentId, ...comment }),
  },
}
export type PostKind = keyof typeof postKinds

/** Reloads a post and updates every card that shows it. */
export async function reloadPost(kind: PostKind, id: string) {
  const post = recordOf(requireData(await postKinds[kind].read(id)))
  postChanged(post)
  return post
}
