import type { ExamPaperVO } from '@/api/exam'
import type { TestModel } from '@/api/practiceModes'
import { storage } from '@/platform/storage'
import type { UserAnswer } from './answerQueue'

const entry = <T>(key: string) => ({
  get: () => storage.get<T>(key) || undefined,
  set: (value: T) => storage.set(key, value),
})

/** State that the question bank's pages share. It is stored, so it survives a restart. */
export const attempt = {
  testModel: entry<TestModel>('test_model'),
  categoryId: entry<string>('select_categoryId'),
  /** The selected past paper. */
  paper: entry<ExamPaperVO>('examInfo'),
  /** The attempt whose report or analysis is open. */
  report: entry<{ timesId?: string; subjectName?: string }>('reportInfo'),
  /** Answers that the service hasn't received, by attempt id. */
  unsent: entry<Record<string, UserAnswer[] | undefined>>('unsentAnswers'),
  answerCount: entry<number>('doTestNum'),
}
