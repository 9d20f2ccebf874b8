/*
 * Builds the question bank when the module loads and assembles exam papers from it. Each
 * sub-category gets its own copies of the questions in its fields. Papers are made by shuffling
 * those copies in a repeatable way, drawing a mix of types and letting paperOf group and count
 * them. The bank has to be defined before the papers, which are also built on loading.
 */
import type { ExamPaperVO, QuestionOptionVO, QuestionType, QuestionVO } from '../../src/api/exam.ts'
import { subCategories } from '../areas/exam/categories.ts'
import { seedId, thisYear } from '../kit.ts'
import { seedQuestions } from './questions.ts'

/** A question in the question bank of a sub-category. */
export interface BankQuestion extends Omit<QuestionVO, 'ynCollect' | 'userAnswer' | 'ynRight' | 'analysisVO'> {
  options: QuestionOptionVO[]
  categoryId: string
  chapterId: string
  chapter: string
  subjectId: string
  subjectName: string
  analysis: string
}

export interface Paper extends ExamPaperVO {
  categoryId: string
  questions: BankQuestion[]
}

/**
 * A field used by two sub-categories yields separate questions with separate ids. The ids contain
 * the position, so inserting a question shifts the ids of those after it.
 */
export const bank = subCategories.flatMap(({ id: categoryId, fields }) =>
  fields
    .flatMap((field) => seedQuestions.get(field)!)
    .map(({ chapter, subject, type, name, options, analysis }, i): BankQuestion => {
      // Options are lettered by position, 0 as A and 2 as C. With both of these right, the answer
      // below becomes "A,C", the form in which answers are compared.
      const offered = options.map(({ content, right }, n) => ({
        serial: String.fromCharCode(65 + n),
        content,
        ynRight: right ? 1 : 0,
      })) satisfies QuestionOptionVO[]
      return {
        id: seedId(`${categoryId} question ${i}`),
        categoryId,
        chapterId: seedId(`${categoryId} ${chapter}`),
        chapter,
        subjectId: seedId(`${categoryId} ${chapter} ${subject}`),
        subjectName: subject,
        type,
        name,
        options: offered,
        answer: offered
          .filter(({ ynRight }) => ynRight)
          .map(({ serial }) => serial)
          .join(','),
        analysis,
      }
    }),
)

export const questionsOf = (categoryId: string) => bank.filter((question) => question.categoryId === categoryId)

/** Another order for each turn, but the same in every run. Multiples modulo a prime are all different. */
export const shuffled = (questions: BankQuestion[], turn: number) => {
  // In turn 0 the factor is 17: the first question gets 17, the 60th gets 1020 % 1009 = 11 and
  // moves ahead of it. Places stay distinct only below 1009 questions and while turn + 17 is no
  // multiple of 1009.
  const place = new Map(questions.map((question, i) => [question, ((i + 1) * (turn + 17)) % 1009]))
  // toSorted returns a new array, so the caller's list keeps its order.
  return questions.toSorted((a, b) => place.get(a)! - place.get(b)!)
}

/** Questions for an exam: a quarter of them are multiple choice or true/false. */
export function drawn(categoryId: string, turn: number, length = 40) {
  const all = shuffled(questionsOf(categoryId), turn)
  // Type 0 is single choice, so any other type is truthy. Of 40 questions at most 10 come from
  // here; if only 6 exist, 34 single-choice ones fill up. Too few of those make a shorter paper.
  const rare = all.filter(({ type }) => type).slice(0, length / 4)
  return [...rare, ...all.filter(({ type }) => !type).slice(0, length - rare.length)]
}

/**
 * True/false first, then single choice, then multiple choice.
 */
const paperOrder: QuestionType[] = [2, 0, 1]
const count = (questions: BankQuestion[], sought: QuestionType) =>
  questions.filter(({ type }) => type === sought).length

/**
 * The id should end in four digits, as examNum is worked out from them: 4321 gives 200 + 321 =
 * 521.
 */
export function paperOf(
  id: string,
  name: string,
  categoryId: string,
  duration: number,
  questions: BankQuestion[],
): Paper {
  // An unknown categoryId throws here.
  const { title, training } = subCategories.find(({ id }) => id === categoryId)!
  return {
    id,
    name,
    categoryId,
    duration,
    judgeNum: count(questions, 2),
    singleNum: count(questions, 0),
    multipleNum: count(questions, 1),
    judgeScore: 1,
    singleScore: 1,
    multipleScore: '2',
    multipleItemScore: 0.5,
    subjectName: title,
    categoryName: training,
    examNum: 200 + (Number(id.slice(-4)) % 4000),
    questions: paperOrder.flatMap((sought) => questions.filter(({ type }) => type === sought)),
  }
}

const pastPapers = subCategories.flatMap(({ id, title, training }) =>
  Array.from({ length: 12 }, (_, i) => {
    // Newest first: index 0 is last year, index 11 twelve years back.
    const name = `${thisYear - 1 - i}年${training} ${title} 真题`
    return paperOf(seedId(`paper ${id} ${i}`), name, id, 120, drawn(id, i))
  }),
)

/** The questions of all four papers of 一级建造师. */
const wholeTraining = subCategories.filter(({ training }) => training === '一级建造师')
/**
 * Filed under the first sub-category although its questions come from all of them, in that order
 * and cut at 500.
 */
const longPaper = paperOf(
  seedId('paper of five hundred questions'),
  '一级建造师 四科综合500题',
  wholeTraining[0]!.id,
  480,
  wholeTraining.flatMap(({ id }) => questionsOf(id)).slice(0, 500),
)

/**
 * The past papers must stay in front: the seeded learner takes the papers of a sub-category by
 * index and opens the very first one.
 */
export const seedPapers = [...pastPapers, longPaper]
