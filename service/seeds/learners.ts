import type { NoteVO } from '../../src/api/exam.ts'
import { subCategories } from '../areas/exam/categories.ts'
import { daysAgo, minutesAgo, newId, now } from '../kit.ts'
import { drawn, paperOf, questionsOf, seedPapers, shuffled, type BankQuestion, type Paper } from './papers.ts'

/** One attempt at a set of questions. */
export interface Attempt {
  id: string
  kind: 'random' | 'special' | 'mock' | 'past'
  /** The id of a sub-category, a subject or a paper. */
  of: string
  name: string
  categoryId: string
  questions: BankQuestion[]
  /** The chosen options by question id. */
  answers: Map<string, string>
  createTime: string
  /** A practice ends with its last question, an exam when it is handed in or well past its time. */
  endTime?: string
  /** For exams and past papers. */
  paper?: Paper
  /** With a time limit. */
  timed?: boolean
}

/** A user's study records. */
export interface Learner {
  attempts: Attempt[]
  mockPapers: Paper[]
  /** The last answer to each question, and the number of answers. */
  answered: Map<string, { answer: string; times: number }>
  starred: Set<string>
  wrong: Set<string>
  notes: NoteVO[]
}

export const newLearner = (): Learner => ({
  attempts: [],
  mockPapers: [],
  answered: new Map(),
  starred: new Set(),
  wrong: new Set(),
  notes: [],
})

export type Begun = Omit<Attempt, 'id' | 'answers' | 'createTime'>
export function begin(learner: Learner, attempt: Begun): Attempt {
  const begun = { ...attempt, id: newId(), answers: new Map<string, string>(), createTime: now() }
  learner.attempts.unshift(begun)
  return begun
}

export const randomPractice = (categoryId: string, questions: BankQuestion[]): Begun => ({
  kind: 'random',
  of: categoryId,
  name: '随机练习',
  categoryId,
  questions,
})
/** All questions of its subject. */
export const practiceOf = ({ subjectId, subjectName, categoryId }: BankQuestion): Begun => ({
  kind: 'special',
  of: subjectId,
  name: subjectName,
  categoryId,
  questions: questionsOf(categoryId).filter((question) => question.subjectId === subjectId),
})
export const sitting = (kind: 'mock' | 'past', paper: Paper): Begun => ({
  kind,
  of: paper.id,
  name: paper.name,
  categoryId: paper.categoryId,
  questions: paper.questions,
  paper,
})

/** Records an answer in the statistics. */
export function count({ answered, wrong }: Learner, { id, answer: right }: BankQuestion, answer: string) {
  answered.set(id, { answer, times: (answered.get(id)?.times ?? 0) + 1 })
  if (answer !== right) wrong.add(id)
}

/** One in this many answers is wrong. */
const guess = ({ answer, options }: BankQuestion, i: number, many = 4) =>
  i % many ? answer : options.find(({ ynRight }) => !ynRight)!.serial

/** The first account has studied for a while, mostly for the first paper. */
export function seedLearner(): Learner {
  const learner = newLearner()
  const past = (attempt: Begun, days: number, part = 1) => {
    const begun = begin(learner, attempt)
    attempt.questions.slice(0, attempt.questions.length * part).forEach((question, i) => {
      const answer = guess(question, i, 3 + (days % 6))
      begun.answers.set(question.id, answer)
      // Old attempts no longer count in the statistics.
      if (days < 12) count(learner, question, answer)
    })
    Object.assign(begun, { createTime: daysAgo(days, '20:10:00'), endTime: daysAgo(days, '21:05:00') })
    return begun
  }

  const own = subCategories.filter(({ training }) => training === '一级建造师')
  own.forEach(({ id: categoryId }, place) => {
    const papers = seedPapers.filter((paper) => paper.categoryId === categoryId)
    for (let i = place ? 2 : 12; i > 0; i--) {
      const mock = paperOf(newId(), '随机模考', categoryId, 60, drawn(categoryId, 100 + i))
      learner.mockPapers.push(mock)
      past({ ...sitting('mock', mock), timed: true }, i * 5)
      past({ ...sitting('past', papers[i - 1]!), timed: i % 3 > 0 }, i * 4, 0.9)
      const questions = shuffled(questionsOf(categoryId), i)
      if (i % 2) past(randomPractice(categoryId, questions.slice(0, 100)), i * 3, 0.2)
      else past(practiceOf(questions[0]!), i * 3, 0.5)
    }
  })

  const first = questionsOf(own[0]!.id)
  const open = begin(learner, { ...sitting('past', seedPapers[0]!), timed: true })
  open.createTime = minutesAgo(18)
  open.questions.slice(0, 15).forEach((question, i) => open.answers.set(question.id, guess(question, i)))

  first.filter((_, i) => i % 5 === 0).forEach(({ id }) => learner.starred.add(id))
  learner.notes = remarks.map(([part, content], i) => {
    const { id, name, type } = first.find(({ name }) => name.includes(part))!
    return {
      id: newId(),
      questionId: id,
      questionName: name,
      questionType: type,
      content,
      images: i % 4 ? [] : ['/static/seed/chat-rebar.jpg', '/static/seed/chat-site.jpg'],
      createTime: daysAgo(i * 2, '21:30:00'),
    }
  })
  return learner
}

/** Notes on questions, which are found by some of their words. */
const remarks = [
  ['自招标文件开始发出', '二十日是从开始发出招标文件起算，不是公告之日。'],
  ['澄清或者修改', '十五日。不足的要顺延截止时间，去年考过。'],
  ['订立书面合同', '三十日，从发出中标通知书起算。'],
  ['评标委员会由', '专家三分之二，成员五人以上单数。'],
  ['相互串通投标', '注意题干：“视为”串通和“属于”串通是两条。'],
  ['履约保证金最高', '保证金：投标2%，履约10%，质量3%。'],
  ['内开工', '三个月开工，中止施工一个月内报告，分开记。'],
  ['申请领取施工许可证', '看清楚是建设单位去办，不是施工单位。'],
  ['最低保修期限', '防水5年，电气管线和装修2年。'],
  ['有关部门备案', '十五日，从竣工验收合格起算。'],
  ['诉讼时效', '一般三年，最长二十年。'],
  ['优先受偿权', '十八个月，从应当付款之日起算。'],
] as const
