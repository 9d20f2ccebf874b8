// Articles with their comments and favourites.
import { Content, type ArticleVO, type CmsCommentVO } from '../../../src/api/content.ts'
import { marks, signedIn } from '../../accounts.ts'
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
  seedId,
  seedText,
  table,
  thisYear,
  where,
  type Call,
} from '../../kit.ts'
import { filed, type Root } from './categories.ts'
import { documentArticle } from './library.ts'

interface Article extends ArticleVO {
  classifyId: string
  authorId?: string
  /** Shown at the top of the information centre. */
  focused: boolean
}

// Columns: root, category, days ago, readers, source, picture, what comes with it, title, what it says.
const lines = table(seedText('articles').replaceAll('{year}', String(thisYear)))
const lawyers = ['黄文涛', '陆明哲', '石敏'].map(seedId)
const document = (name: string) => `/api/files/documents/${name}`

/** The information centre's articles come first, newest first. */
export const articles = records(() =>
  lines.map(
    ([root = '', name = '', days, reads, source, picture, extra, title = '', abstractText = ''], i): Article => {
      const time = daysAgo(Number(days))
      return {
        id: seedId(`article ${i}`),
        title,
        source,
        createTime: time,
        updateTime: time,
        keyword: `${name},建筑业`,
        browseNum: Number(reads),
        commented: i % 4 !== 3,
        cover: picture && `/static/seed/work-${picture}.jpg`,
        videoUrl: extra === 'video' ? document('tower-crane.mp4') : '',
        abstractText,
        richText: `<p>${abstractText}</p><h3>现场怎么做</h3><p>开工前把要求写进交底，班组长签字；过程中每天核对一次，有变化当天补记录。</p><blockquote>记录写在当天，比事后解释有用。</blockquote>`,
        showStatus: extra === 'outside' ? 2 : 1,
        sourceUrl: extra === 'outside' ? 'www.example.com/guide' : '',
        primaryForm: extra === 'attachment' ? document('labour-contract.docx') : '',
        classifyId: filed(root as Root, name),
        classifyName: name,
        authorId: root.startsWith('l') ? lawyers[i % lawyers.length] : undefined,
        focused: root === 'articles' && !!picture && Number(days) < 20,
      }
    },
  ),
)

const comments = records((world) =>
  articles(world).flatMap(({ id, commented, createTime = '' }, i) =>
    ['讲得明白，已经转给班组。', '这条我们项目上正好用得着。', '有没有最新的范本？']
      .slice(0, commented ? i % 4 : 0)
      .map((commentText, n): CmsCommentVO & { parentId: string } => ({
        id: seedId(`article comment ${i} ${n}`),
        parentId: id,
        commentUserId: seedId(['罗建国', '吴小梅', '周德明'][n]!),
        commentUserName: ['罗建国', '吴小梅', '周德明'][n]!,
        byReplyUserId: -1,
        commentText,
        createTime,
      })),
  ),
)

const collected = marks()

const shown =
  (call: Call) =>
  (article: Article): ArticleVO => ({
    ...article,
    collected: collected.has(call, article.id),
    commentNum: comments(call.world).filter(({ parentId }) => parentId === article.id).length,
  })

get(Content.articles, (call) => {
  const { classifyId, classifyIds = '', authorId, focused, title, keyword, keyWord } = call.input
  const word = title || keyword || keyWord || ''
  const asked = classifyId ? [classifyId] : classifyIds.split(',').filter(Boolean)
  const found = where(articles(call.world), { authorId }).filter(
    (article) =>
      article.title.includes(word) &&
      (!asked.length || asked.some((id: string) => article.classifyId.split(',').includes(id))) &&
      (!focused || article.focused),
  )
  return page(found, call.input, shown(call))
})
get(Content.article, (call) => {
  const { id } = call.input
  const document = documentArticle(call, id)
  if (document) return { ...document, collected: collected.has(call, id) }
  const article = one(articles(call.world), id, '内容不存在')
  article.browseNum++
  return shown(call)(article)
})

post(Content.collect, (call) => {
  const { parentId } = need(call.input, { parentId: '收藏内容' })
  collected.toggle(call, parentId)
})

get(Content.comments, (call) => page(where(comments(call.world), { parentId: call.input.parentId }), call.input))
post(Content.addComment, (call) => {
  const { userId, name = '' } = signedIn(call)
  const { parentId, commentText, byReplyUserId, byReplyUserName } = need(call.input, { commentText: '评论内容' })
  comments(call.world).unshift({
    id: newId(),
    parentId,
    commentUserId: userId,
    commentUserName: name,
    byReplyUserId: byReplyUserId || -1,
    byReplyUserName,
    commentText,
    createTime: now(),
  })
})
