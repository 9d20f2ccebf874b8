import { TalentCenter } from '@/api/talentCenter'
import { WorkplaceShow, type PostText } from '@/api/workplaceShow'
import { hasFields, newestRows, sendNew } from '@/composables/actions/sendNew'
import { usePage } from '@/platform/pages'
import { useSession } from '@/store/session'
import { $http } from '@/utils/request'

/** Where a post goes: into the feeds, in place of what it was, or into the circle of the page's query. */
const ways = {
  feed: { path: WorkplaceShow.contentSave, list: TalentCenter.contentList, done: '动态发布成功！', pause: 0 },
  edit: { path: WorkplaceShow.contentUpdate, done: '动态修改成功！', pause: 0 },
  circle: {
    path: WorkplaceShow.brushCircleContent,
    list: WorkplaceShow.getCircleArticleInfo,
    done: '动态发布成功！',
    pause: 1000,
    limit: 500,
  },
}
export type Release = keyof typeof ways

export type Query = { circleId: string }
export function useRelease(way: Release) {
  const { circleId } = usePage<Query>().query
  const session = useSession()
  const { path, list, done, pause, limit } = { list: undefined, limit: undefined, ...ways[way] }
  const query = way === 'circle' ? { circleId } : { userId: session.userId }

  const newPost = sendNew({
    rows: async () => (list ? newestRows(list, query) : []),
    matches: (post, { title, url, video }: PostText) =>
      post.userId === session.userId && hasFields(post, { title, url, video }),
  })
  return {
    send: (post: PostText) =>
      newPost(post, (sent) => $http.post(path, way === 'circle' ? { ...sent, circleId } : sent, { isPrompt: false })),
    done,
    pause,
    limit,
  }
}
