import type { QuestionType } from '../../src/api/exam.ts'
import { seedText } from '../kit.ts'
import { sums } from './sums.ts'

/** A question of a field, which several trainings may share. */
export interface SeedQuestion {
  chapter: string
  subject: string
  type: QuestionType
  name: string
  options: { content: string; right: boolean }[]
  analysis: string
}

const [single, multiple, judgement] = [0, 1, 2] as const

/**
 * Blocks of `questions.txt`: a question, its options (+ right, - wrong), and after "=" the explanation. "√" marks a
 * true statement, "×" a false one, "@" a case, and ">" each question about it.
 */
function written(text: string) {
  let [chapter = '', subject = '', background = ''] = []
  return text.split(/\n\n/).map((block, i): SeedQuestion => {
    const lines = block.split('\n')
    if (lines[0]?.startsWith('## ')) [, chapter = '', subject = ''] = lines.shift()!.split(' ')
    if (lines[0]?.startsWith('@ ')) background = lines.shift()!.slice(2)
    const [, mark = '', asked = ''] = /^(?:([√×>]) )?(.*)/.exec(lines[0]!)!
    const offered = /[√×]/.test(mark) ? [`${mark === '√' ? '+' : '-'} 正确`, `${mark === '×' ? '+' : '-'} 错误`] : lines
    const options = offered
      .filter((line) => /^[+-] /.test(line))
      .map((line) => ({ content: line.slice(2), right: line.startsWith('+') }))
    const type = offered !== lines ? judgement : options.filter(({ right }) => right).length > 1 ? multiple : single
    // The right options come first in the text, so they are moved to another place.
    if (type === multiple) options.push(...options.splice(0, i % options.length))
    return {
      chapter,
      subject,
      type,
      name: mark === '>' ? `${background}<p>${asked}</p>` : asked,
      options,
      analysis: lines.at(-1)!.slice(2),
    }
  })
}

const calculated = (field: string) =>
  Object.entries(sums[field] ?? {}).flatMap(([place, make]) =>
    Array.from({ length: 27 }, (_, n): SeedQuestion => {
      const [chapter = '', subject = ''] = place.split(' ')
      const { name, right, wrong, analysis } = make(n)
      const options = [...new Set(wrong)].filter((content) => content !== right).slice(0, 3)
      options.splice(n % 4, 0, right)
      return {
        chapter,
        subject,
        type: single,
        name,
        options: options.map((content) => ({ content, right: content === right })),
        analysis,
      }
    }),
  )

export const seedQuestions = new Map(
  seedText('questions')
    .split(/^# /m)
    .slice(1)
    .map((text) => {
      const [, field = '', blocks = ''] = /^(.*)\n([^]*)/.exec(text.trim())!
      return [field, [...written(blocks), ...calculated(field)]]
    }),
)
