// Public legal questions, answered by lawyers and by other users.
import {
  LegalCenter,
  type ConsultClassifyVO,
  type ConsultCommentVO,
  type LegalConsultVO,
} from '../../../src/api/legalCenter.ts'
import { own, personOf, signedIn } from '../../accounts.ts'
import {
  daysAgo,
  get,
  need,
  newId,
  now,
  one,
  page,
  post,
  records,
  Refusal,
  seedId,
  seedText,
  table,
  where,
  type Call,
  type World,
} from '../../kit.ts'
import { lawyerOf } from './lawyers.ts'

/**
 * Comments are stored flat. The nesting is worked out from byReplyCommentId when a question is
 * opened.
 */
interface Comment {
  id: string
  userId: string
  /** The question, and the comment that this replies to. */
  consultId: string
  byReplyCommentId?: string
  byReplyUserName?: string
  commentText: string
  createTime: string
}
interface Question extends LegalConsultVO {
  userId: string
  createTime: string
  /** The question that this is a follow-up to. */
  parentId?: string
}

// Columns: who asks, category, pictures, the question, a lawyer's answer.
const lines = table(seedText('legalQuestions'))
/**
 * The Set leaves one class per name, in order of first appearance. The id is built from the same
 * text as classifyId in the questions below, and the two must stay alike for the filter to match.
 */
const classes = [...new Set(lines.map(([, name = '']) => name))].map((name): ConsultClassifyVO => ({
  id: seedId(`legal class ${name}`),
  name,
}))
const questions = records(() =>
  lines.map(([who = '', classifyName = '', pictures = '', title = ''], i): Question => {
    // Rows run from newest to oldest: the first was asked 1 day ago, the third 5 days ago. New
    // questions are put in front, which keeps that order.
    const createTime = daysAgo(i * 2 + 1, '14:22:00')
    return {
      id: seedId(`question ${i}`),
      userId: seedId(who),
      title,
      classifyId: seedId(`legal class ${classifyName}`),
      classifyName,
      covers: pictures
        .split(',')
        .filter(Boolean)
        .map((name) => `/static/seed/work-${name}.jpg`)
        .join(),
      browseNum: 38 + i * 17,
      createTime,
      updateTime: createTime,
    }
  }),
)
/** Oldest first. */
const comments = records((): Comment[] =>
  lines.flatMap(([who, , , , answer], i) => {
    // Must be built from the same text as the question's id, or the answer would lose its
    // question.
    const consultId = seedId(`question ${i}`)
    // One day after the question: the third row was asked 5 days ago and answered 4 days ago.
    const createTime = daysAgo(i * 2, '09:05:00')
    if (!answer) return []
    const first = { id: seedId(`answer ${i}`), userId: seedId('陆明哲'), consultId, commentText: answer, createTime }
    const thanks = { byReplyCommentId: first.id, byReplyUserName: '陆明哲', commentText: '明白了，谢谢律师！' }
    // Rows at even positions also get a thank-you from the asker. It starts as a copy of the
    // answer, so the new id and userId must come after the spreads, or the reply would keep those
    // of the lawyer.
    return i % 2 ? [first] : [first, { ...first, ...thanks, id: newId(), userId: seedId(who ?? '') }]
  }),
)

get(LegalCenter.type_list, () => classes)

/**
 * userId is taken out and sent as authorId. commentNum counts replies as well as first comments.
 */
const shown =
  (world: World) =>
  ({ userId, ...question }: Question): LegalConsultVO => ({
    ...question,
    authorId: userId,
    commentNum: where(comments(world), { consultId: question.id }).length,
  })
/**
 * Follow-ups are left out of both lists that use this and appear only below their parent.
 */
const asked = ({ world, input }: Call) =>
  where(questions(world), { classifyId: input.classifyId }).filter(({ parentId }) => !parentId)

get(LegalCenter.consult_list, (call) => page(asked(call), call.input, shown(call.world)))
get(LegalCenter.consult_list_mine, (call) => page(own(call, asked(call)), call.input, shown(call.world)))
get(LegalCenter.mine_consult, (call) => {
  // The Set makes a question appear once however many comments the caller wrote on it. The list
  // then follows the order of the questions, not of the comments.
  const answered = new Set(own(call, comments(call.world)).map(({ consultId }) => consultId))
  const found = questions(call.world).filter(({ id }) => answered.has(id))
  return page(found, call.input, shown(call.world))
})

/**
 * The lawyer's fields are spread over the comment and include an id of their own, so the comment's
 * id has to be set again afterwards; without that, replies could not refer to it. The name falls
 * back from the lawyer to the person and then to an empty text.
 */
function shownComment(world: World, { userId, byReplyUserName, ...comment }: Comment): ConsultCommentVO {
  const lawyer = lawyerOf(userId)
  const person = personOf(world, userId)
  return {
    ...comment,
    ...(lawyer && { ...lawyer, lawyered: true }),
    id: comment.id,
    commentUserId: userId,
    username: lawyer?.username ?? person?.name ?? '',
    avatar: lawyer?.avatar ?? person?.avatar,
    byReplyUsername: byReplyUserName,
  }
}

get(LegalCenter.consult_detail, ({ world, input }) => {
  const question = one(questions(world), input.id, '咨询不存在')
  // Changes the stored question, so each opening counts as a view, also by the author.
  question.browseNum = (question.browseNum ?? 0) + 1
  const all = where(comments(world), { consultId: question.id })
  // A reply to a reply is shown below the first comment.
  const topOf = (comment: Comment): Comment => {
    // Climbs until no comment above is found: if C replies to B and B to A, the top of C is A. A
    // comment whose target is not among this question's comments counts as a top itself.
    const above = all.find(({ id }) => id === comment.byReplyCommentId)
    return above ? topOf(above) : comment
  }
  // Comments are compared as objects, which works because `topOf` returns elements of `all`
  // itself. Replies of any depth end up in one flat list below their top.
  const tops = all
    .filter((comment) => topOf(comment) === comment)
    .map((top) => ({
      ...shownComment(world, top),
      children: all.filter((reply) => reply !== top && topOf(reply) === top).map((reply) => shownComment(world, reply)),
    }))
  // Questions are stored newest first, so follow-ups are reversed to read in the order they were
  // written. The author of the top comment decides the list: a lawyer's reply to another user's
  // comment stays below it in `comments`.
  return {
    ...shown(world)(question),
    children: where(questions(world), { parentId: question.id }).toReversed().map(shown(world)),
    commentsAnswer: tops.filter(({ lawyered }) => lawyered),
    comments: tops.filter(({ lawyered }) => !lawyered),
  }
})

post(LegalCenter.consult_save, (call) => {
  const { userId } = signedIn(call)
  const { title, classifyId, classifyName, covers, parentId } = need(call.input, { title: '内容' })
  // Stays empty when no parentId is sent, which marks a new question. A given parentId has to lead
  // to a question of the caller's own.
  const above = parentId && one(questions(call.world), parentId, '咨询不存在')
  if (above && above.userId !== userId) throw new Refusal('只能补充自己的咨询')
  // Only a new question must name a known category; a follow-up copies its parent's, whatever was
  // sent.
  if (!above && !classes.some(({ id }) => id === classifyId)) throw new Refusal('请选择问题分类')
  const time = now()
  questions(call.world).unshift({
    id: newId(),
    userId,
    title,
    classifyId: above ? above.classifyId : classifyId,
    classifyName: above ? above.classifyName : classifyName,
    covers,
    parentId,
    browseNum: 0,
    createTime: time,
    updateTime: time,
  })
})
post(LegalCenter.comment_add, (call) => {
  const { userId } = signedIn(call)
  const { consultId, commentText, byReplyCommentId, byReplyUserName } = need(call.input, { commentText: '评论内容' })
  // The result is not needed; the lookup checks the question before a comment is attached to it.
  one(questions(call.world), consultId, '咨询不存在')
  const comment = { id: newId(), userId, consultId, byReplyCommentId, byReplyUserName, commentText, createTime: now() }
  // Added at the end, unlike questions, so the comments of a question stay in the order they were
  // written.
  comments(call.world).push(comment)
})
