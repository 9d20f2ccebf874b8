// Posts, followers and circles of the workplace show.
import type { CirclePrivacy } from '../../src/api/workplaceShow.ts'
import { accounts } from '../accounts.ts'
import { minutesAgo, newId, seedId, seedText, table, type World } from '../kit.ts'

export interface ShowPost {
  id: string
  userId: string
  title: string
  url: string
  video: string
  createTime: string
  /** Who likes it. */
  likes: Set<string>
  /** For posts in a circle. */
  circleId?: string
}

export interface ShowComment {
  id: string
  userId: string
  /** The post. */
  parentId: string
  /** The comment that this replies to, and its author. */
  replyCommentId?: string
  replyUserId?: string
  commentText: string
  updateTime: string
}

export interface Circle {
  id: string
  name: string
  avatar?: string
  circleSynopsis?: string
  examined: CirclePrivacy
  /** The administrator, who is also a member. */
  userId: string
  members: Set<string>
  /** People who have asked to join, latest first. */
  applications: { id: string; userId: string; updateTime: string }[]
}

const picture = (name: string) => `/static/seed/work-${name}.jpg`
const everybody = (world: World) => accounts(world).map(({ person }) => person.userId)

/** Picks people by the position in the list. */
const likes = (world: World, place: number) =>
  new Set(everybody(world).filter((_, person) => (place * 3 + person * 5) % 7 < 3))

const feed = (world: World) =>
  table(seedText('show')).map(([author = '', age, pictures = '', video, title = ''], i): ShowPost => ({
    id: seedId(`show ${i}`),
    userId: seedId(author),
    title,
    url: pictures && pictures.split(',').map(picture).join(),
    video: video ? `/api/files/documents/${video}` : '',
    createTime: minutesAgo(Number(age)),
    likes: likes(world, i),
  }))

/** A greeting from each member. */
const inCircles = (world: World) =>
  seedCircles().flatMap(({ id, name, members }, i) =>
    [...members].map((userId, n): ShowPost => ({
      id: seedId(`circle post ${i} ${n}`),
      userId,
      title: n ? `${name}的各位好，请多关照。` : `欢迎来到${name}！先看看置顶的几条，有问题直接发。`,
      url: n === 1 ? picture('site') : '',
      video: '',
      createTime: minutesAgo(90 * (members.size - n) * (i + 1)),
      likes: likes(world, i + n),
      circleId: id,
    })),
  )

/** Newest first. */
export const seedPosts = (world: World) =>
  [...feed(world), ...inCircles(world)].sort((a, b) => b.createTime.localeCompare(a.createTime))

export const seedCircles = () =>
  table(seedText('circles')).map(
    ([name = '', admin = '', examined, avatar = '', members = '', circleSynopsis], i): Circle => ({
      id: seedId(`circle ${i}`),
      name,
      avatar: picture(avatar),
      circleSynopsis,
      examined: Number(examined) as CirclePrivacy,
      userId: seedId(admin),
      members: new Set([admin, ...members.split(',').filter(Boolean)].map(seedId)),
      applications: examined === '2' ? [{ id: newId(), userId: seedId('吴小梅'), updateTime: minutesAgo(50) }] : [],
    }),
  )

const said = [
  ['好样的！', '谢谢，都是班组的功劳。'],
  ['这张图能用在培训课件里吗？', '可以，注明出处就行。'],
  ['注意安全。'],
]
/** Newest first; the author answers some. */
export const seedComments = (world: World) =>
  feed(world).flatMap((post, i) => {
    const others = everybody(world).filter((id) => id !== post.userId)
    return said.slice(0, i % 4).flatMap(([commentText = '', answer], n): ShowComment[] => {
      const userId = others[(i + n) % others.length]!
      const comment = { id: newId(), userId, parentId: post.id, commentText, updateTime: post.createTime }
      if (!answer) return [comment]
      const reply = { replyCommentId: comment.id, replyUserId: userId, commentText: answer }
      return [comment, { ...comment, ...reply, id: newId(), userId: post.userId }]
    })
  })

/** Whom each person follows. */
export const seedFollows = (world: World) => {
  const people = everybody(world)
  return new Map(
    people.map((id, i) => [id, new Set(people.filter((other, n) => other !== id && (i * 2 + n) % 3 === 0))] as const),
  )
}
