/*
 * Stores buyers' questions about goods and shows them to others once they have passed review. A
 * new question is kept at once as waiting, and the review's callback changes that same stored
 * object. `questionsOn` therefore picks it up without a further step, while the author's own list
 * contains it in any state.
 */
import { Mall, type GoodsFaqVO, type MyFaqVO } from '../../../src/api/mall.ts'
import { own, signedIn } from '../../accounts.ts'
import { get, need, newId, page, post, records, Refusal, remove, staffReview, type World } from '../../kit.ts'
import { seedQuestions } from '../../seeds/buyers.ts'
import { goodsOf } from './shelf.ts'

export interface Question extends MyFaqVO {
  userId?: string
}
const [waiting, passed, refused] = [0, 1, 2]
const questions = records((): Question[] => seedQuestions())

/** A question as everybody sees it, without its author. */
const shown = ({ id, aqText, userName, children }: Question): GoodsFaqVO => ({ id, aqText, userName, children })

export const questionsOn = (world: World, goodsId: unknown) =>
  questions(world)
    .filter((question) => question.goodsId === goodsId && question.examined === passed)
    .map(shown)

get(Mall.faqList, ({ world, input }) => page(questionsOn(world, input.goodsId), input))

post(Mall.faqCreate, (call) => {
  const { userId, name: userName } = signedIn(call)
  // Made text first, because `length` of a number is undefined and would slip past both limits.
  const aqText = String(need(call.input, { goodsId: '商品', aqText: '问题' }).aqText)
  if (aqText.length < 4 || aqText.length > 40) throw new Refusal('请输入4-40字的内容')
  const { id: goodsId, goodsNature, name: goodsName, thumbnail } = goodsOf(call.world, call.input.goodsId)
  const question: Question = {
    id: newId(),
    userId,
    userName,
    goodsId,
    goodsNature,
    goodsName,
    thumbnail,
    aqText,
    examined: waiting,
  }
  questions(call.world).unshift(question)
  // A reason means refusal; without one the question passes and gets a standard reply.
  staffReview(call.world, aqText, (reason) => {
    question.examined = reason ? refused : passed
    if (!reason) question.children = [{ id: newId(), aqText: '您好，销售顾问今天会和您联系，详细答复。' }]
  })
})

get(Mall.mineFaqList, (call) => page(own(call, questions(call.world)), call.input))
// `ids` is one text: 'a,b' names two questions.
post(Mall.mineFaqDelete, (call) =>
  remove(questions(call.world), String(call.input.ids).split(','), own(call, questions(call.world))),
)
