// A user's study records: reviewed questions, stars, wrong answers, notes, and the log of all attempts.
import {
  Exam,
  QuestionType,
  markedQuestions,
  type AnalysisVO,
  type ExamRecordVO,
  type NoteVO,
  type PracticeRecordVO,
  type QuestionVO,
  type RecordChapterVO,
  type RecordTypeVO,
} from '../../../src/api/exam.ts'
import { get, need, newId, now, one, page, post, where, type Call } from '../../kit.ts'
import type { Attempt, Learner } from '../../seeds/learners.ts'
import { bank, questionsOf, type BankQuestion } from '../../seeds/papers.ts'
import { attemptOf, attemptsOf, chaptersOf, learnerOf, rightOf, shownQuestion } from './attempts.ts'

/**
 * errorRate comes from the last four characters of the question's id, so it stays the same between
 * requests: an id ending in 1234 gives 1234 % 700 = 534, hence 0.534. The note key is left out
 * altogether when the learner has no note on the question.
 */
function analysisOf({ answered, notes }: Learner, { id, analysis }: BankQuestion): AnalysisVO {
  const note = notes.find(({ questionId }) => questionId === id)
  return {
    analysis,
    answerTimes: answered.get(id)?.times ?? 0,
    // Of all users.
    errorRate: (Number(id.slice(-4)) % 700) / 1000,
    ...(note && { note: { content: note.content, images: note.images } }),
  }
}

/** A question with the user's answer and the explanation. */
const analysed = (learner: Learner, question: BankQuestion, answer?: string): QuestionVO => ({
  ...shownQuestion(learner, question, answer),
  ynRight: answer ? Number(answer === question.answer) : 2,
  analysisVO: analysisOf(learner, question),
})

const questionOf = (id: unknown) => one(bank, id, '题目不存在')

get(Exam.getNoteInfo, (call) => analysisOf(learnerOf(call), questionOf(call.input.questionId)))
// No answer is passed, so ynRight comes out as 2, meaning unanswered, rather than 0 for wrong or 1
// for right.
get(Exam.getQuestion, (call) => analysed(learnerOf(call), questionOf(call.input.questionId)))
get(Exam.testAnalysisInfo, (call) => {
  const { questions, answers } = attemptOf(call)
  // Uses the answers given in this attempt, not the learner's latest ones. A skipped question has
  // none and gets ynRight 2.
  return questions.map((question) => analysed(learnerOf(call), question, answers.get(question.id)))
})

// The id goes through questionOf first, so the set receives the id of a question in the bank.
// `void` keeps the Set itself out of the response.
post(Exam.addQuestionCollect, (call) => void learnerOf(call).starred.add(questionOf(call.input.ids).id))
post(Exam.removeQuestionCollect, (call) => void learnerOf(call).starred.delete(call.input.ids))
post(Exam.submitErrorQuestion, (call) => {
  learnerOf(call)
  questionOf(call.input.questionId)
})

post(Exam.updateNoteInfo, (call) => {
  const { notes } = learnerOf(call)
  const { id, name, type } = questionOf(call.input.questionId)
  const { content = '', images = [] } = call.input
  // A learner has one note per question: saving again drops the old note and puts the new one in
  // front, with a new id and time.
  const old = notes.findIndex(({ questionId }) => questionId === id)
  if (old >= 0) notes.splice(old, 1)
  // Name and type are copied into the note, which lets myNote filter by type without looking the
  // question up.
  notes.unshift({
    id: newId(),
    questionId: id,
    questionName: name,
    questionType: type,
    content,
    images,
    createTime: now(),
  })
})
get(Exam.myNote, (call) => {
  // Types are joined by dashes: "0-2" keeps notes on types 0 and 2. When types is missing, the
  // split gives one empty string and no note matches.
  const { categoryId, types = '' } = call.input
  // Notes do not store their category, so it is checked through the ids of the category's
  // questions.
  const own = new Set(questionsOf(categoryId).map(({ id }) => id))
  return page<NoteVO>(
    learnerOf(call).notes.filter(
      ({ questionId, questionType }) => own.has(questionId) && types.split('-').includes(String(questionType)),
    ),
    call.input,
  )
})

/** The comma-separated ids in a request. */
const sentIds = ({ input }: Call) => String(input.ids ?? '').split(',')

post(Exam.delMyNote, (call) => {
  const learner = learnerOf(call)
  // This assigns a new array, so a reference to the old notes taken earlier no longer shows the
  // learner's notes.
  learner.notes = learner.notes.filter(({ id }) => !sentIds(call).includes(id))
})

// Both marks are sets of question ids on the learner, stored under these very names, so one loop
// registers the same routes for each.
for (const mark of ['starred', 'wrong'] as const) {
  const { chapters, types, questions, removeChapters, removeAll } = markedQuestions[mark]
  // Filters the category's questions rather than walking the set, so the result follows the order
  // of the bank and not the order of marking.
  const ofCategory = (call: Call) => {
    const own = learnerOf(call)[mark]
    return questionsOf(call.input.categoryId).filter(({ id }) => own.has(id))
  }

  // total and allNum are both the number of marked questions in the group. The last step replaces
  // subjectId with the id of the chapter.
  get(chapters, (call): RecordChapterVO[] =>
    chaptersOf(ofCategory(call), (found) => ({
      subjectId: found[0]!.subjectId,
      name: found[0]!.subjectName,
      total: found.length,
      allNum: found.length,
    })).map((chapter) => ({ ...chapter, subjectId: chapter.id })),
  )
  // Each of the three types gets a row even when nothing is marked, with a total of "0". Totals
  // are sent as text.
  get(types, (call): RecordTypeVO[] =>
    ([0, 1, 2] as const).map((type) => ({
      id: String(type),
      type,
      name: QuestionType[type],
      total: String(where(ofCategory(call), { type }).length),
    })),
  )
  // The answer shown is the one kept in `answered`. A question that was starred but never answered
  // has none there, so it is shown as unanswered.
  get(questions, (call) => {
    const learner = learnerOf(call)
    const { subjectId, type } = call.input
    return page(where(ofCategory(call), { subjectId, type }), call.input, (question) =>
      analysed(learner, question, learner.answered.get(question.id)?.answer),
    )
  })
  // Walks the whole bank, so no category is needed. Deleting an id that is not in the set changes
  // nothing.
  post(removeChapters, (call) => {
    const own = learnerOf(call)[mark]
    for (const { id, chapterId } of bank) if (sentIds(call).includes(chapterId)) own.delete(id)
  })
  // Clears this mark within one category only; marks in other categories stay.
  post(removeAll, (call) => {
    const { categoryId } = need(call.input, { categoryId: '考试科目' })
    for (const { id } of questionsOf(categoryId)) learnerOf(call)[mark].delete(id)
  })
}

get(Exam.testIndexInfo, (call) => {
  const { answered } = learnerOf(call)
  const questions = questionsOf(call.input.categoryId)
  const done = questions.filter(({ id }) => answered.has(id))
  // Judges by the answer kept in `answered`, so each question counts once however often it was
  // tried.
  const right = done.filter(({ id, answer }) => answered.get(id)!.answer === answer)
  // Takes the first finished mock exam of the category in the order of attemptsOf; one without an
  // endTime is passed over.
  const last = attemptsOf(call).find(
    ({ kind, endTime, categoryId }) => kind === 'mock' && endTime && categoryId === call.input.categoryId,
  )
  // The two rates have different bases. With 10 of 40 questions answered and 6 right, rightRate is
  // 0.6. lastScore divides by all questions of the paper, so 15 right out of 20 gives 75 even if
  // some were skipped. Both are 0 when there is nothing to divide by.
  return {
    doneQuestion: done.length,
    totalQuestion: questions.length,
    rightRate: done.length ? right.length / done.length : 0,
    lastScore: last ? (rightOf(last) / last.questions.length) * 100 : 0,
  }
})

/**
 * Counts answered questions, not the length of the paper: 20 questions with 8 answered and 6 right
 * give 8, 6 and a rate of 0.75.
 */
const record = (attempt: Attempt): PracticeRecordVO => {
  const [timesTotal, timesRight] = [attempt.answers.size, rightOf(attempt)]
  return {
    name: attempt.name,
    createTime: attempt.createTime,
    timesTotal,
    timesRight,
    rightRate: timesTotal ? timesRight / timesTotal : 0,
  }
}
/**
 * Sorts the given array in place, so hand it one that may be reordered. Times are compared as
 * text, which needs a format running from the largest unit to the smallest.
 */
const newest = (attempts: Attempt[]) => attempts.sort((a, b) => b.createTime.localeCompare(a.createTime))

/**
 * The client sends positions in this array: "1" means special. Without types both kinds are taken,
 * and a number outside the array matches no attempt.
 */
const practices = ['random', 'special'] as const
const practicesOf = (call: Call) => {
  const kinds = String(call.input.types ?? '0,1')
    .split(',')
    .map((type) => practices[Number(type)])
  // Attempts without a single answer are left out, and since practiceClear uses this same list, it
  // leaves them in the log.
  return newest(
    attemptsOf(call).filter(
      ({ kind, categoryId, answers }) =>
        kinds.includes(kind as 'random') && categoryId === call.input.categoryId && answers.size,
    ),
  )
}
post(Exam.examPractice, (call) => {
  const items = practicesOf(call).map(record)
  // Sums run over all matching attempts before paging, so the totals are the same on every page.
  const sum = (field: 'timesTotal' | 'timesRight') => items.reduce((sum, item) => sum + item[field], 0)
  const [totalQuestion, totalRight] = [sum('timesTotal'), sum('timesRight')]
  return {
    items: page(items, call.input),
    totalQuestion,
    totalRight,
    totalError: totalQuestion - totalRight,
    totalRate: totalQuestion ? totalRight / totalQuestion : 0,
  }
})

/** Removes attempts from the log. */
function forget(call: Call, gone: Attempt[]) {
  // Attempts are matched by object identity, so `gone` must hold the logged objects themselves and
  // not copies.
  const learner = learnerOf(call)
  learner.attempts = learner.attempts.filter((attempt) => !gone.includes(attempt))
}
post(Exam.practiceClear, (call) => forget(call, practicesOf(call)))

for (const [kind, list, remove] of [
  ['mock', Exam.examMock, Exam.removeExamRecord],
  ['past', Exam.examReal, Exam.removeTrueRecord],
] as const) {
  // Unlike practicesOf, this keeps attempts without answers, so they are both listed and removed.
  const logged = (call: Call) => newest(where(attemptsOf(call), { kind, categoryId: call.input.categoryId }))

  // The paper is read for its duration only when the attempt is timed. An attempt still without an
  // endTime is listed too, with ynSubmit 0.
  get(list, (call) =>
    page(logged(call), call.input, (attempt): ExamRecordVO => ({
      ...record(attempt),
      timesId: attempt.id,
      examId: attempt.of,
      examModel: attempt.timed ? 0 : 1,
      duration: attempt.timed ? attempt.paper!.duration : undefined,
      ynSubmit: attempt.endTime ? 1 : 0,
    })),
  )
  get(remove, (call) => forget(call, logged(call)))
}
