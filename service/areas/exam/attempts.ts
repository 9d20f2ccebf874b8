/*
 * Hands out questions as attempts, takes the answers and reports on them. The state is one learner
 * per user in each world, with attempts, mock papers and the questions answered so far. The
 * starting routes describe what they want and `handOut` continues a matching unfinished attempt or
 * begins one. Later requests carry `timesId`, which `attemptOf` looks up through `attemptsOf`;
 * that first ends overdue exams, so answering, handing in and reporting see them as ended. Answers
 * in a practice count for the learner at once, those in a timed exam when it ends.
 */
import {
  Exam,
  type AnswerSheetItemVO,
  type AnswerSheetSectionVO,
  type AnswerSubmitVO,
  type ExamPaperVO,
  type ExamReportVO,
  type ExamTimesVO,
  type QuestionVO,
  type SubjectVO,
} from '../../../src/api/exam.ts'
import { practiceModes } from '../../../src/api/practiceModes.ts'
import { parseTime } from '../../../src/utils/chinaTime.ts'
import { signedIn } from '../../accounts.ts'
import { get, need, newId, now, one, page, post, records, Refusal, seedId, type Call } from '../../kit.ts'
import {
  begin,
  count,
  newLearner,
  practiceOf,
  randomPractice,
  seedLearner,
  sitting,
  type Attempt,
  type Begun,
  type Learner,
} from '../../seeds/learners.ts'
import {
  bank,
  drawn,
  paperOf,
  questionsOf,
  seedPapers,
  shuffled,
  type BankQuestion,
  type Paper,
} from '../../seeds/papers.ts'

/**
 * Starts with a single seeded learner, under that user's id; `learnerOf` adds the others on their
 * first request.
 */
const learners = records(() => new Map([[seedId('罗建国'), seedLearner()]]))

/**
 * Creates an empty learner for a user it meets for the first time, so callers need not handle a
 * missing one.
 */
export function learnerOf(call: Call): Learner {
  const { userId } = signedIn(call)
  const all = learners(call.world)
  if (!all.has(userId)) all.set(userId, newLearner())
  return all.get(userId)!
}

/**
 * Closes an attempt. The answers of a timed one are counted only now, whereas `answer` has counted
 * those of a practice already and they must not count twice. For the same reason callers check
 * that `endTime` is unset before they call this.
 */
function end(learner: Learner, attempt: Attempt, endTime = now()) {
  attempt.endTime = endTime
  if (attempt.timed)
    for (const question of attempt.questions) {
      // Questions left open have no entry and do not count as answered.
      const answer = attempt.answers.get(question.id)
      if (answer) count(learner, question, answer)
    }
}

/** Minutes after its end during which an exam can still be handed in, because a weak signal may delay it. */
const grace = 10

/** The caller's attempts. An exam that was never handed in ends with the answers it has. */
export function attemptsOf(call: Call) {
  const learner = learnerOf(call)
  for (const attempt of learner.attempts) {
    // There is no timer: overdue exams are found when the attempts are next read. With a paper of
    // 60 minutes, `over` becomes true 70 minutes after the start. Testing `timed` first matters,
    // since a practice may have no paper to take the duration from.
    const over =
      attempt.timed && parseTime(attempt.createTime) + (attempt.paper!.duration! + grace) * 60_000 < Date.now()
    if (over && !attempt.endTime) end(learner, attempt)
  }
  return learner.attempts
}

/**
 * Compares the serials as one string, so "A,B" is wrong where the answer is "A,B,C", without
 * partial credit. An open question has no entry and is not right either.
 */
const isRight = ({ answers }: Attempt, { id, answer }: BankQuestion) => answers.get(id) === answer
export const rightOf = (attempt: Attempt) => attempt.questions.filter((question) => isRight(attempt, question)).length

/** A question as the app gets it, without the explanation of its answer. */
export function shownQuestion(learner: Learner, question: BankQuestion, userAnswer = ''): QuestionVO {
  const { id, type, name, options, answer, subjectName } = question
  return { id, type, name, options, answer, subjectName, userAnswer, ynCollect: learner.starred.has(id) ? 1 : 0 }
}

/** Starts an attempt, or continues an unfinished one. */
function handOut(call: Call, asked: Begun): ExamTimesVO {
  const learner = learnerOf(call)
  // `timed` is part of the match because a past paper can be taken in both ways, and each way is
  // an attempt of its own. Using `attemptsOf` instead of `learner.attempts` keeps an overdue exam
  // from being continued.
  const open = attemptsOf(call).find(
    ({ endTime, kind, of, timed }) => !endTime && kind === asked.kind && of === asked.of && timed === asked.timed,
  )
  const { id, createTime, questions, answers } = open ?? begin(learner, asked)
  return {
    id,
    createTime: createTime.replace(' ', 'T'),
    questions: questions.map((question) => shownQuestion(learner, question, answers.get(question.id))),
  }
}

post(Exam.randomPractice, (call) => {
  const { categoryId, questionNum } = need(call.input, { categoryId: '考试科目' })
  // The number of attempts so far goes into the shuffle, so that a later practice can draw other
  // questions. Without `questionNum`, `slice` keeps them all.
  const turn = learnerOf(call).attempts.length
  return handOut(call, randomPractice(categoryId, shuffled(questionsOf(categoryId), turn).slice(0, questionNum)))
})

/** Groups questions into chapters and subjects; `subject` converts the questions of one subject. */
export function chaptersOf<Subject>(questions: BankQuestion[], subject: (questions: BankQuestion[]) => Subject) {
  // Groups appear in the order in which their ids first occur: rows of chapters 1, 2, 1 give
  // chapter 1 with two rows, then chapter 2. No group is empty, which is what makes `rows[0]!`
  // valid.
  const groups = (rows: BankQuestion[], key: 'chapterId' | 'subjectId') =>
    [...new Set(rows.map((row) => row[key]))].map((id) => rows.filter((row) => row[key] === id))
  return groups(questions, 'chapterId').map((rows) => {
    const { chapterId: id, chapter: name } = rows[0]!
    return { id, name, children: groups(rows, 'subjectId').map(subject) }
  })
}

post(Exam.getVariousInfo, (call): SubjectVO[] => {
  // `answered` spans all attempts, so `doneNum` is the learner's overall progress in the subject.
  const { answered } = learnerOf(call)
  return chaptersOf(questionsOf(call.input.categoryIds), (questions) => ({
    id: questions[0]!.subjectId,
    name: questions[0]!.subjectName,
    doneNum: questions.filter(({ id }) => answered.has(id)).length,
    allNum: questions.length,
  }))
})
post(Exam.getVariousTest, (call) => {
  // Any question of the subject will do; `practiceOf` derives the practice from it.
  const question = bank.find(({ subjectId }) => subjectId === call.input.subjectId)
  if (!question) throw new Refusal('考点不存在')
  return handOut(call, practiceOf(question))
})

/**
 * The questions are withheld until the paper is started; an undefined property does not appear in
 * JSON.
 */
const shownPaper = (paper: Paper): ExamPaperVO & { questions?: unknown } => ({ ...paper, questions: undefined })

/** Creates a random paper for the caller, or returns the unfinished one. */
post(Exam.randomExamInfo, (call) => {
  const { categoryIds } = need(call.input, { categoryIds: '考试科目' })
  const { mockPapers } = learnerOf(call)
  // Only a paper that was started has an attempt. `mockPapers` also keeps those that were created
  // but not begun.
  const open = attemptsOf(call).find(
    ({ kind, endTime, categoryId }) => kind === 'mock' && !endTime && categoryId === categoryIds,
  )
  if (open) return shownPaper(open.paper!)
  if (!questionsOf(categoryIds).length) throw new Refusal('该科目暂无模考试卷')
  // The number of earlier papers selects the draw, so each new paper passes another value to
  // `drawn`.
  const paper = paperOf(newId(), '随机模考', categoryIds, 60, drawn(categoryIds, mockPapers.length))
  mockPapers.push(paper)
  return shownPaper(paper)
})
post(Exam.randomExamTopicInfo, (call) => {
  // Searches the caller's own papers, so the id of somebody else's mock paper is refused.
  const paper = one(learnerOf(call).mockPapers, call.input.examId, '试卷不存在')
  return handOut(call, { ...sitting('mock', paper), timed: true })
})

get(Exam.trueTopicTree, ({ input }): SubjectVO[] =>
  chaptersOf(questionsOf(input.categoryId), ([{ subjectId, subjectName } = {} as BankQuestion]) => ({
    id: subjectId,
    name: subjectName,
  })),
)
post(Exam.trueTopicList, ({ input }) => {
  const ids = String(input.subjectIds ?? '').split(',')
  // The ids may name chapters or subjects. The first question that matches any of them decides the
  // category, and the papers are those of the whole category. If nothing matches, the list is
  // empty.
  const categoryId = bank.find(
    ({ chapterId, subjectId }) => ids.includes(chapterId) || ids.includes(subjectId),
  )?.categoryId
  return page(
    seedPapers.filter((paper) => paper.categoryId === categoryId),
    input,
    shownPaper,
  )
})
post(Exam.trueTopicInfo, (call) => {
  const { examId, examMode } = call.input
  // Mode 1 takes the past paper as an untimed practice, any other mode as a timed exam.
  return handOut(call, { ...sitting('past', one(seedPapers, examId, '试卷不存在')), timed: Number(examMode) !== 1 })
})

export const attemptOf = (call: Call) => one(attemptsOf(call), call.input.timesId, '没有找到这次答题')

/** A practice can be answered again at any time, an exam only until it ends. */
function answer(call: Call) {
  const attempt = attemptOf(call)
  const { answers = [] } = call.input as AnswerSubmitVO
  if (attempt.timed && attempt.endTime) throw new Refusal('考试已结束，不能再答题')
  for (const { questionId, answer } of answers) {
    const question = one(attempt.questions, questionId, '题目不在这份试卷中')
    const serials = question.options.map(({ serial }) => serial)
    // Each ticked serial must be one of the question's options: with A to D, "A,C" passes and
    // "A,E" is refused, as is an empty answer.
    if (!answer || answer.split(',').some((serial) => !serials.includes(serial))) throw new Refusal('答案有误')
    attempt.answers.set(question.id, answer)
    if (!attempt.timed) count(learnerOf(call), question, answer)
  }
  // A practice ends by itself once each question has an answer. Changing an answer later keeps the
  // first end, so the time it took does not grow in the report.
  if (!attempt.timed && attempt.answers.size === attempt.questions.length) attempt.endTime ??= now()
}

function handIn(call: Call) {
  // The lookup ends an overdue exam first, so a paper of 60 minutes can be handed in after 65
  // minutes but is refused after 70.
  const attempt = attemptOf(call)
  if (attempt.endTime) throw new Refusal('试卷已经交过了')
  end(learnerOf(call), attempt)
}

const sections = ['单项选择题', '多项选择题', '判断题']

/**
 * `ynRight` is 2 for an open question, 1 for a right and 0 for a wrong answer. Attempts with a
 * paper are split into sections by question type, others stay a flat list. `sorting` runs through
 * the whole sheet and does not restart in a section.
 */
function sheet(call: Call): AnswerSheetItemVO[] | AnswerSheetSectionVO[] {
  const { questions, answers, paper } = attemptOf(call)
  const items = questions.map(({ id, type, answer }, i) => ({
    type,
    questionId: id,
    sorting: i + 1,
    ynRight: !answers.has(id) ? 2 : answers.get(id) === answer ? 1 : 0,
  }))
  if (!paper) return items
  return [...new Set(items.map(({ type }) => type))].map((type) => ({
    name: sections[type]!,
    items: items.filter((item) => item.type === type),
  }))
}

/**
 * A fraction from 0 to 1: 3 of 4 gives 0.75. Nothing answered gives 0 instead of NaN.
 */
const rate = (part: number, whole: number) => (whole ? part / whole : 0)

/** The report on a practice by subject includes earlier answers in that subject. */
function report(call: Call): ExamReportVO {
  const attempt = attemptOf(call)
  const { questions, answers, paper, kind, categoryId, createTime, endTime } = attempt
  const { answered } = learnerOf(call)
  const [timesTotal, timesRight] = [answers.size, rightOf(attempt)]
  // Answers from this practice are among them, as they count at once. If 6 of 10 questions were
  // ever answered and 4 of those are right now, the total is 6 with a rate of 4/6, even if this
  // attempt has only 2 answers.
  const before = questions.filter(({ id }) => answered.has(id))
  const subject = kind === 'special'
  const totalAnswer = subject ? before.length : timesTotal
  const totalRight = subject
    ? before.filter(({ id, answer }) => answered.get(id)!.answer === answer).length
    : timesRight
  return {
    timesTotal,
    timesRight,
    timesError: timesTotal - timesRight,
    timesRightRate: rate(timesRight, timesTotal),
    totalAnswer,
    totalRight,
    totalError: totalAnswer - totalRight,
    rightRate: rate(totalRight, totalAnswer),
    totalQuestion: kind === 'past' ? questionsOf(categoryId).length : questions.length,
    examTotalQuestion: paper && questions.length,
    costTime: Math.round((parseTime(endTime ?? now()) - parseTime(createTime)) / 1000),
  }
}

const modes = Object.values(practiceModes)
// Modes can share a path, and the sets keep a handler from being registered twice for it.
new Set(modes.map(({ submit }) => submit)).forEach((path) => post(path, answer))
new Set(modes.map(({ card }) => card)).forEach((path) => get(path, sheet))
new Set(modes.map(({ report }) => report)).forEach((path) => get(path, report))
// Modes without a `handIn` path add nothing. Inside the callback the name means that path; the
// last argument is the function above.
new Set(modes.flatMap(({ handIn = [] }) => handIn)).forEach((path) => post(path, handIn))
