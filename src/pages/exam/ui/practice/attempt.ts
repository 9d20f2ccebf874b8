import type { ExamPaperVO } from '@/api/exam'
import type { TestModel } from '@/api/practiceModes'
import { storage } from '@/platform/storage'
import type { Given } from './answerPost'

const entry = <T>(key: string) => ({
  get: () => storage.get<T>(key) || undefined,
  set: (value: T) => storage.set(key, value),
})

/** What the pages of the question bank leave for each other; it outlives a restart of the app. */
export const attempt = {
  testModel: entry<TestModel>('test_model'),
  /** The sub-category that was practised in. */
  categoryId: entry<string>('select_categoryId'),
  /** The past paper that was chosen. */
  paper: entry<ExamPaperVO>('examInfo'),
  /** The attempt whose report or analysis is shown. */
  report: entry<{ timesId?: string; subjectName?: string }>('reportInfo'),
  /** Answers that have not arrived, by their attempt. */
  unsent: entry<Record<string, Given[] | undefined>>('unsentAnswers'),
  /** How many answers were sent. */
  answers: entry<number>('doTestNum'),
}
