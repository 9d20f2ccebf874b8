// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { Exam, type CourseVO } from '../../../src/api/exam.ts'
import { $api } from '../../../src/api/global.ts'
import { path } from '../../../src/api/path.ts'
import { practiceModes, type PracticeQuery, type TestModel } from '../../../src/api/practiceModes.ts'
import { worldOf } from '../../kit.ts'
import { testPhone } from '../../testPhone.ts'
import { setPayPassword, walletOf } from '../../wallet.ts'

/**
 * Encodes the fields as a form body; `URLSearchParams` turns numbers into strings at run time,
 * which the cast hides from the compiler.
 */
const form = (record: object) => new URLSearchParams(record as Record<string, string>)
/**
 * A number other than that of the seeded learner, so attempts, answers and purchases start from
 * nothing.
 */
const newcomer = '13800138001'

/** Somebody who has begun to answer in that mode; `fetch` asks for the questions anew. */
async function learner(model: TestModel) {
  const phone = testPhone()
  await phone.signIn(newcomer)
  const { data: trainings } = await phone.get(Exam.category)
  // The second paper of the first training. The mock paper, chapters and past papers below all
  // derive from this one category.
  const categoryIds = trainings[0]!.children![1]!.id
  const { data: chapters } = await phone.post(Exam.getVariousInfo, form({ categoryIds }))
  const { data: tree } = await phone.get(Exam.trueTopicTree, { categoryId: categoryIds })
  const { data: papers } = await phone.post(Exam.trueTopicList, form({ subjectIds: tree[1]!.children![0]!.id }))
  const { data: mock } = await phone.post(Exam.randomExamInfo, form({ categoryIds }))
  // One query serves all modes, each of which picks its fields from it. Only mode 3 needs the mock
  // paper created above; the others get a past paper's id.
  const query: PracticeQuery = {
    categoryIds,
    subjectId: chapters[0]!.children![0]!.id,
    examId: model === 3 ? mock.id : papers.records[0]!.id,
  }
  const mode = practiceModes[model]
  const fetch = async () => (await phone.post(mode.fetch, form(mode.fetchFields(query)))).data
  // This first fetch begins the attempt. Calling `fetch` again continues it as long as it is open.
  const { id: timesId, questions: [question] = [] } = await fetch()
  const { id: questionId, type, answer: right } = question!
  // Always answers the first question; the other questions stay open, which the tests rely on.
  const answer = (ticked: string) =>
    phone.post(mode.submit, { timesId, ...mode.answerFields(query), answers: [{ questionId, type, answer: ticked }] })
  return { phone, mode, fetch, timesId, questionId, right, answer }
}

// `sections` tells whether the answer sheet comes grouped by question type, as it does for
// attempts on a paper.
test.each<[TestModel, sections: boolean]>([
  [1, false],
  [2, false],
  [3, true],
  [4, true],
  [5, true],
])('mode %i: questions that were left open are handed out again with their answers', async (model, sections) => {
  const { phone, mode, fetch, timesId, questionId, right, answer } = await learner(model)
  // An empty answer is refused and must leave no trace, as the report further down counts one
  // answer.
  expect(await answer('')).toMatchObject({ code: 400 })
  expect(await answer(right)).toMatchObject({ code: 200 })
  const again = await fetch()
  // The same `timesId` shows that the attempt was continued, and `userAnswer` that the answer came
  // back with it.
  expect([again.id, again.questions![0]]).toMatchObject([timesId, { id: questionId, userAnswer: right }])

  const { data: card } = await phone.get(mode.card, { timesId })
  expect(card.every((entry) => 'items' in entry)).toBe(sections)
  // Brings both shapes of the sheet to one flat list, so that one expectation covers all modes.
  const marks = card
    .flatMap((entry) => ('items' in entry ? entry.items! : [entry]))
    .map((item) => 'ynRight' in item && item.ynRight)
  // 1 stands for the right answer to the first question and 2 for each question still open.
  expect(marks).toEqual([1, ...Array(marks.length - 1).fill(2)])

  expect((await phone.get(mode.report, { timesId })).data).toMatchObject({ timesTotal: 1, timesRight: 1, rightRate: 1 })
  // The lookup searches the caller's own attempts, so a valid `timesId` is of no use to another
  // user.
  await phone.signIn('13800138002')
  expect(await phone.get(mode.report, { timesId }), 'to somebody else').toMatchObject({ data: null })
})

test.each<[TestModel]>([[3], [5]])('mode %i: an exam that was handed in takes no more answers', async (model) => {
  const { phone, mode, fetch, timesId, right, answer } = await learner(model)
  const handIn = () => phone.post(mode.handIn!, form({ timesId }))
  // The paper is handed in without any answer, which is allowed. From then on a second hand-in and
  // a late answer are refused.
  expect(await handIn()).toMatchObject({ code: 200 })
  expect(await handIn()).toMatchObject({ code: 400 })
  expect(await answer(right)).toMatchObject({ code: 400 })
  // The ended attempt no longer matches, so the same query begins a new one.
  expect((await fetch()).id).not.toBe(timesId)
})

test('a course opens all its lessons once it is paid; an order is paid once, and only by its owner', async () => {
  const phone = testPhone()
  const { userId } = await phone
    .signIn(newcomer)
    .then(() => phone.get($api.getPersonInfo))
    .then(({ data }) => data)
  // Reaches into the state of the service directly: the header names the world that this phone
  // talks to, and the wallet in it is the one the requests will use.
  const wallet = walletOf(worldOf(phone.headers.get('x-world')!), userId)
  setPayPassword(wallet, '246810')
  // In the same unit as the course prices, so that the debit can be checked by plain subtraction.
  wallet.total = 100_000
  const { data: courses } = await phone.post(Exam.demandList, form({ keyword: '精讲' }))
  // Needs two matching courses: one is paid, the other is ordered and left unpaid. The first must
  // have a price and more than one lesson for the counts below to differ.
  const [{ id, price }, other] = courses.records as [CourseVO, CourseVO]
  const course = async () => (await phone.get(path<CourseVO>(Exam.demandDetails + id))).data
  const open = async () => (await course()).videos!.filter(({ url }) => url).length
  expect(await open()).toBe(1)

  // Buying takes three steps: create the order, turn it into a payment body, then pay with the
  // password. The same body is sent twice to show that it works once.
  const { data: order } = await phone.post(Exam.demandUnified, { ids: id })
  const { data: body } = await phone.post(Exam.demandPay, form(order))
  const pay = () => phone.post(Exam.pay, form({ body, password: '246810' }))
  expect(await pay()).toMatchObject({ code: 200 })
  expect(await pay()).toMatchObject({ code: 400 })
  // Checked after both payments, so it also proves that the refused one took no money.
  expect(wallet.total).toBe(100_000 - price)
  expect(await open()).toBeGreaterThan(1)

  const { data: second } = await phone.post(Exam.demandUnified, { ids: other.id })
  // Asks for the orders with status 0, where the unpaid second order is expected first; its `id`
  // is needed to cancel it.
  const { data: orders } = await phone.get(Exam.demandOrder, { orderStatus: '0' })
  const cancel = () => phone.post(Exam.demandCancel, form({ id: orders.records[0]!.id }))
  // Now another user is signed in, who can neither cancel nor pay the order although both requests
  // carry valid data.
  await phone.signIn()
  expect(await cancel()).toMatchObject({ code: 400 })
  expect(await phone.post(Exam.demandPay, form(second))).toMatchObject({ code: 400 })
  await phone.signIn(newcomer)
  // The owner's cancelling still works, so the failed attempts changed nothing. A cancelled order
  // cannot be paid any more.
  expect(await cancel()).toMatchObject({ code: 200 })
  expect(await phone.post(Exam.demandPay, form(second))).toMatchObject({ code: 400 })
})

test('an exam that nobody handed in ends with what was ticked, a while after its time', async () => {
  const phone = testPhone()
  await phone.signIn()
  const { data: trainings } = await phone.get(Exam.category)
  const categoryId = trainings[0]!.children![0]!.id
  const newest = async () => (await phone.get(Exam.examReal, { categoryId })).data.records[0]!
  // The seeded learner has an exam under way with 15 answers, not yet handed in.
  expect(await newest()).toMatchObject({ ynSubmit: 0, timesTotal: 15 })
  // Three hours exceed the paper's duration and the ten minutes of grace. Only `Date` is replaced,
  // so real timers keep running and the awaited requests can finish.
  vi.useFakeTimers({ now: Date.now() + 3 * 3600_000, toFake: ['Date'] })
  await phone.signIn()
  // Reading the list is enough to end the exam, and its 15 answers are kept.
  expect(await newest()).toMatchObject({ ynSubmit: 1, timesTotal: 15 })
  vi.useRealTimers()
})
