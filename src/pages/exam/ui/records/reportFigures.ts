import type { ExamReportVO } from '@/api/exam'
import type { PracticeMode } from '@/api/practiceModes'

const twoDigits = (part: number) => String(Math.floor(part)).padStart(2, '0')

/** Formats seconds as hh:mm:ss. The service may send them as a negative number. */
export function usedTime(seconds?: number) {
  if (!seconds) return seconds
  const used = Math.abs(seconds)
  return [used / 3600, (used / 60) % 60, used % 60].map(twoDigits).join(':')
}

/** The figures of a report. They are 0 until it is loaded. */
export function reportFigures({ figures, handIn }: PracticeMode, report: Partial<ExamReportVO> = {}) {
  const figure = (name: keyof typeof figures) => report[figures[name]] ?? 0
  const { totalAnswer = 0, totalQuestion = 0, costTime } = report
  const whole = figure('whole')
  return {
    rate: Number((100 * figure('rate')).toFixed()),
    counts: [
      { name: '本次答题', value: figure('answered') },
      { name: '答对', value: figure('right') },
      { name: '答错', value: figure('wrong') },
      { name: '用时', value: handIn ? usedTime(costTime) : '--' },
    ],
    done: totalAnswer,
    whole,
    /** In per cent. */
    progress: Math.min(100, (100 * totalAnswer) / (whole || 1)),
    /** Every question of the subject has been answered. */
    complete: !!totalQuestion && totalAnswer === totalQuestion,
    added: figure('added'),
  }
}
