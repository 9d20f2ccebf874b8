// Posts of the workplace show, in feeds and circles, with their comments.
import { TalentCenter } from '../../../src/api/talentCenter.ts'
import type { UserInfo } from '../../../src/api/types.ts'
import {
  WorkplaceShow,
  type CareerShowCommentVO,
  type CareerShowContentVO,
  type CareerShowReplyVO,
} from '../../../src/api/workplaceShow.ts'
import { caller, own, personOf, signedIn } from '../../accounts.ts'
import { get, newId, now, one, page, post, records, Refusal, remove, type Call, type World } from '../../kit.ts'
import { seedComments, seedPosts, type ShowComment, type ShowPost } from '../../seeds/show.ts'
import { openOnes } from '../projects/projects.ts'
import { circles, visibleCircle, memberOf } from './circles.ts'
import { followFigures, isFollowed } from './people.ts'

const posts = records(seedPosts)
const comments = records(seedComments)

/** The workplace show's figures in a user's record. */
export const showFigures = (call: Call, userId: string): Partial<UserInfo> => ({
  ...followFigures(call, userId),
  followNum: posts(call.world).reduce((sum, post) => sum + (post.userId === userId ? post.likes.size : 0), 0),
})

function author(world: World, userId: string) {
  const { avatar, name, workCompany, workJob } = personOf(world, userId) ?? {}
  return { userId, avatar, userName: name, username: name, companyName: workCompany, jobsClassKey: workJob }
}

/** Comments and likes of a post. */
const echo = (call: Call, id: string, likes: Set<string>) => ({
  commentNum: comments(call.world).filter(({ parentId }) => parentId === id).length,
  likeNum: likes.size,
  liked: likes.has(caller(call)?.userId ?? ''),
})

const shown =
  (call: Call) =>
  ({ likes, ...post }: ShowPost): CareerShowContentVO => ({
    ...post,
    ...author(call.world, post.userId),
    ...echo(call, post.id, likes),
    careerShowed: true,
    followed: isFollowed(call, post.userId),
  })

const demandLikes = records(() => new Map<string, Set<string>>())
function likesOfDemand(world: World, id: string) {
  const all = demandLikes(world)
  if (!all.has(id)) all.set(id, new Set())
  return all.get(id)!
}

/** Open demands as posts. */
const cards = (call: Call) =>
  openOnes(call.world).map(({ id, userId, name, content, region, amount, createTime }, i): CareerShowContentVO => ({
    ...author(call.world, userId),
    ...echo(call, id, likesOfDemand(call.world, id)),
    id,
    title: name,
    content,
    region,
    amount: amount ?? '面议',
    createTime,
    careerShowed: false,
    moduleConstant: i % 2 ? 8 : 1,
    moduleTxt: '来自找项目',
    outId: id,
    followed: isFollowed(call, userId),
  }))

const inFeeds = (world: World) => posts(world).filter(({ circleId }) => !circleId)

/** A demand follows after every seventh post. */
get(WorkplaceShow.contentListNew, (call) => {
  const demands = cards(call)
  const rows = inFeeds(call.world).flatMap((post, i) => [
    shown(call)(post),
    ...(i % 7 === 6 ? demands.slice((i - 6) / 7, (i + 1) / 7) : []),
  ])
  return page(rows, call.input)
})
get(WorkplaceShow.contentListFollow, (call) => {
  signedIn(call)
  return page(
    inFeeds(call.world).filter(({ userId }) => isFollowed(call, userId)),
    call.input,
    shown(call),
  )
})
get(TalentCenter.contentList, (call) =>
  page(
    inFeeds(call.world).filter(({ userId }) => userId === call.input.userId),
    call.input,
    shown(call),
  ),
)
get(TalentCenter.contentCommentList, (call) => {
  const said = new Set(
    comments(call.world)
      .filter(({ userId }) => userId === call.input.userId)
      .map(({ parentId }) => parentId),
  )
  return page(
    inFeeds(call.world).filter(({ id }) => said.has(id)),
    call.input,
    shown(call),
  )
})
get(WorkplaceShow.getCircleArticleInfo, (call) => {
  const { id } = visibleCircle(call, call.input.circleId)
  return page(
    posts(call.world).filter(({ circleId }) => circleId === id),
    call.input,
    shown(call),
  )
})

/** A post that the caller may see. */
function postOf(call: Call, id: unknown) {
  const found = one(posts(call.world), id, '该动态已删除')
  if (found.circleId) visibleCircle(call, found.circleId)
  return found
}

/** What can be liked and commented on. */
function subjectOf(call: Call, id: unknown): Pick<ShowPost, 'id' | 'likes'> {
  const demand = openOnes(call.world).find((demand) => demand.id === id)
  return demand ? { id: demand.id, likes: likesOfDemand(call.world, demand.id) } : postOf(call, id)
}

for (const path of [WorkplaceShow.contentDetail, WorkplaceShow.circleDetail])
  get(path, (call) => {
    const card = cards(call).find(({ id }) => id === call.input.id)
    return card ?? shown(call)(postOf(call, call.input.id))
  })

function written({ title = '', url = '', video = '' }: Call['input']) {
  if (!title && !url && !video) throw new Refusal('请输入内容')
  return { title: String(title), url: String(url), video: String(video) }
}
const publish = (call: Call, circleId?: string) =>
  void posts(call.world).unshift({
    ...written(call.input),
    id: newId(),
    userId: signedIn(call).userId,
    createTime: now(),
    likes: new Set(),
    circleId,
  })

post(WorkplaceShow.contentSave, (call) => publish(call))
post(WorkplaceShow.brushCircleContent, (call) => publish(call, memberOf(call, call.input.circleId).id))
post(WorkplaceShow.contentUpdate, (call) => {
  const found = one(posts(call.world), call.input.id, '该动态已删除')
  if (found.userId !== signedIn(call).userId) throw new Refusal('只能修改自己的动态')
  Object.assign(found, written(call.input))
})
post(WorkplaceShow.delCircleInfo, (call) => {
  const { userId } = signedIn(call)
  const all = posts(call.world)
  const administered = own(call, circles(call.world)).map(({ id }) => id)
  remove(
    all,
    call.input.ids,
    all.filter((post) => post.userId === userId || administered.includes(post.circleId!)),
  )
})

function like(call: Call, id: unknown) {
  const { userId } = signedIn(call)
  const { likes } = subjectOf(call, id)
  if (!likes.delete(userId)) likes.add(userId)
}
post(WorkplaceShow.likeSave, (call) => like(call, call.input.parentId))
get(WorkplaceShow.circleArticleUp, (call) => like(call, call.input.id))

/** A comment with its replies, oldest first. */
const tree =
  (world: World) =>
  (comment: ShowComment): CareerShowCommentVO => ({
    ...comment,
    ...author(world, comment.userId),
    contentId: comment.parentId,
    children: comments(world)
      .filter(({ replyCommentId }) => replyCommentId === comment.id)
      .map((reply): CareerShowReplyVO => {
        const { name } = personOf(world, reply.replyUserId ?? '') ?? {}
        return { ...reply, ...author(world, reply.userId), replyUserName: name }
      }),
  })
const commentsOf = (call: Call, id: unknown) => {
  const { id: post } = subjectOf(call, id)
  const top = comments(call.world).filter(({ parentId, replyCommentId }) => parentId === post && !replyCommentId)
  return page(top.reverse(), call.input, tree(call.world))
}
get(WorkplaceShow.commentList, (call) => commentsOf(call, call.input.parentId))
get(WorkplaceShow.getCommentCircle, (call) => commentsOf(call, call.input.contentId))

function comment(call: Call) {
  const { parentId, replyCommentId, replyUserId, commentText = '' } = call.input
  const { userId } = signedIn(call)
  comments(call.world).push({
    id: newId(),
    userId,
    parentId: subjectOf(call, parentId).id,
    replyCommentId,
    replyUserId,
    commentText,
    updateTime: now(),
  })
}
post(WorkplaceShow.commentSave, comment)
post(WorkplaceShow.toCommentCircle, comment)
