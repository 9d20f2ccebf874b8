import { TalentCenter } from '@/api/talentCenter'
import { WorkplaceShow, type PostText } from '@/api/workplaceShow'
import { isSame, newestRows, sendNew } from '@/composables/actions/sendNew'
import { usePage } from '@/platform/pages'
import { useSession } from '@/store/session'
import { $http } from '@/utils/request'

/** `circle` posts to the circle in the page's query. */
const targets = {
  feed: { path: WorkplaceShow.contentSave, list: TalentCenter.contentList, successText: '动态发布成功！', pause: 0 },
  edit: { path: WorkplaceShow.contentUpdate, successText: '动态修改成功！', pause: 0 },
  circle: {
    path: WorkplaceShow.brushCircleContent,
    list: WorkplaceShow.getCircleArticleInfo,
    successText: '动态发布成功！',
    pause: 1000,
    limit: 500,
  },
}
export type PostTarget = keyof typeof targets

export type Query = { circleId: string }
export function useRelease(target: PostTarget) {
  const { circleId } = usePage<Query>().query
  const session = useSession()
  const { path, list, successText, pause, limit } = { list: undefined, limit: undefined, ...targets[target] }
  const query = target === 'circle' ? { circleId } : { userId: session.userId }

  const save = (post: PostText) =>
    $http.post(path, target === 'circle' ? { ...post, circleId } : post, { isPrompt: false })
  const saveNew = sendNew({
    rows: () => newestRows(list!, query),
    matches: (post, sent: PostText) => post.userId === session.userId && isSame(post, sent),
  })
  return {
    // An edit can be sent twice.
    send: (post: PostText) => (list ? saveNew(post, save) : save(post)),
    successText,
    pause,
    limit,
  }
}
