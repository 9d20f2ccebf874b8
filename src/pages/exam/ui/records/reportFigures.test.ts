import { expect, test } from 'vitest'
import type { ExamReportVO } from '@/api/exam'
import { practiceModes, type TestModel } from '@/api/practiceModes'
import { reportFigures, usedTime } from './reportFigures'

test.each([
  [3725, '01:02:05'],
  [-95, '00:01:35'],
  [360_000, '100:00:00'],
  [0, 0],
  [undefined, undefined],
])('%s seconds were %s', (seconds, text) => {
  expect(usedTime(seconds)).toBe(text)
})

const report: ExamReportVO = {
  rightRate: 0.666,
  timesRightRate: 0.5,
  totalAnswer: 30,
  totalQuestion: 100,
  examTotalQuestion: 40,
  totalRight: 20,
  totalError: 10,
  timesTotal: 4,
  timesRight: 2,
  timesError: 1,
  costTime: 10,
}
test.each<[TestModel, rate: number, counts: unknown[], whole: number, added: number]>([
  [1, 67, [30, 20, 10, '--'], 100, 1],
  [2, 50, [4, 2, 1, '--'], 100, 1],
  [3, 67, [30, 20, 10, '00:00:10'], 100, 10],
  [4, 67, [30, 20, 10, '--'], 40, 10],
  [5, 67, [30, 20, 10, '00:00:10'], 40, 10],
])('mode %i tells of %i%% right', (model, rate, counts, whole, added) => {
  const figures = reportFigures(practiceModes[model], report)
  expect(figures).toMatchObject({ rate, whole, added, done: 30, complete: false })
  expect(figures.counts.map(({ value }) => value)).toEqual(counts)
})
