import { TalentCenter } from '@/api/talentCenter'
import { WorkplaceShow, type PostText } from '@/api/workplaceShow'
import { holds, known, sendNew } from '@/composables/actions/sendNewOld'
import { usePage } from '@/platform/pages'
import { useSession } from '@/store/session'
import { rowsOf } from '@/utils/received'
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

export function useRelease(way: Release) {
  const { circleId } = usePage().query
  const session = useSession()
  const { path, list, done, pause, limit } = { list: undefined, limit: undefined, ...ways[way] }
  let sent: PostText

  const newPost = sendNew(async (since) => {
    if (!list) return false
    const query = { current: 1, size: 10, ...(way === 'circle' ? { circleId } : { userId: session.userId }) }
    const newest = rowsOf(known(await $http.get(list, query, { load: false })))
    return newest.some((post) => post.userId === session.userId && post.createTime >= since && holds(post, sent))
  })
  return {
    send(post: PostText) {
      const { title, url, video } = post
      sent = { title, url, video }
      return newPost(() => $http.post(path, way === 'circle' ? { ...post, circleId } : post, { isPrompt: false }))
    },
    done,
    pause,
    limit,
  }
}
