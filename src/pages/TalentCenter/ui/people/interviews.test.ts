import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { InterviewStatus } from '@/api/talentCenter'
import { answersTo, interviewStage } from './interviews'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-04-08T09:30:00+08:00') }))
afterEach(() => void vi.useRealTimers())
const [past, soon] = ['2026-04-08 09:29:00', '2026-04-08 09:31:00']

test.each<[InterviewStatus, string | undefined, string, string[]]>([
  [1, soon, '待回复', ['不适合', '接受面试']],
  [1, undefined, '待回复', ['不适合', '接受面试']],
  [1, past, '已超时', []],
  [2, soon, '待面试', ['已面试']],
  [2, past, '已超时', ['已面试']],
  [3, past, '已面试', []],
  [4, past, '已拒绝', []],
])('an interview in state %i at %s is %s', (status, interviewTime, name, answers) => {
  expect(interviewStage({ status, interviewTime })?.name).toBe(name)
  expect(Object.keys(answersTo({ status, interviewTime }))).toEqual(answers)
})
