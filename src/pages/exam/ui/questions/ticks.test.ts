import { expect, test } from 'vitest'
import type { QuestionType, QuestionVO } from '@/api/exam'
import { isRight, isTicked, tick } from './ticks'

const question = (type: QuestionType, answer: string, userAnswer = ''): QuestionVO => ({
  id: '1',
  name: '',
  ynCollect: 0,
  type,
  answer,
  userAnswer,
  options: ['A', 'B', 'C', 'A1'].map((serial) => ({
    serial,
    content: '',
    ynRight: answer.split(',').includes(serial) ? 1 : 0,
  })),
})
const tap = (of: QuestionVO, serial: string) =>
  tick(
    of,
    of.options!.find((option) => option.serial === serial)!,
  )

test.each<[QuestionType, taps: string, given: string, right: boolean]>([
  [0, 'B', 'B', false],
  [0, 'B A', 'A', true],
  [0, 'A A', 'A', true],
  [2, 'B A', 'A', true],
  [1, 'C A', 'A,C', true],
  [1, 'C A C', 'A', false],
  [1, 'A A', '', false],
  [1, 'A B C', 'A,B,C', false],
])('of type %i, after taps on %s the answer is "%s"', (type, taps, given, right) => {
  const asked = question(type, type === 1 ? 'A,C' : 'A')
  for (const serial of taps.split(' ')) tap(asked, serial)
  expect([asked.userAnswer, isRight(asked)]).toEqual([given, right])
})

test('a tick is compared whole: "A1" ticks no "A"', () => {
  const asked = question(1, 'A', 'A1')
  expect(asked.options!.filter((option) => isTicked(asked, option)).map(({ serial }) => serial)).toEqual(['A1'])
})
