import type { ExamReportVO } from '@/api/exam'
import type { PracticeMode } from '@/api/practiceModes'

const twoDigits = (part: number) => String(Math.floor(part)).padStart(2, '0')

/** Seconds as hours, minutes and seconds. The service may count them backwards. */
export function usedTime(seconds?: number) {
  if (!seconds) return seconds
  const used = Math.abs(seconds)
  return [used / 3600, (used / 60) % 60, used % 60].map(twoDigits).join(':')
}

/** What a report tells of an attempt; before it has come, nothing was answered. */
export function reportFigures({ figures, handIn }: PracticeMode, report: Partial<ExamReportVO> = {}) {
  const of = (name: keyof typeof figures) => report[figures[name]] ?? 0
  const { totalAnswer = 0, totalQuestion = 0, costTime } = report
  const whole = of('whole')
  return {
    rate: Number((100 * of('rate')).toFixed()),
    counts: [
      { name: '本次答题', value: of('answered') },
      { name: '答对', value: of('right') },
      { name: '答错', value: of('wrong') },
      { name: '用时', value: handIn ? usedTime(costTime) : '--' },
    ],
    done: totalAnswer,
    whole,
    /** Per cent of the whole. */
    part: Math.min(100, (100 * totalAnswer) / (whole || 1)),
    /** All that there is has been answered. */
    complete: !!totalQuestion && totalAnswer === totalQuestion,
    added: of('added'),
  }
}
