import type { QuestionOptionVO, QuestionVO } from '@/api/exam'

/** Ticks stand in the question's `userAnswer`, as the service keeps them: serials joined by "," */
export const isTicked = ({ userAnswer }: QuestionVO, { serial }: QuestionOptionVO) =>
  !!userAnswer?.split(',').includes(serial)

/** Every right option is ticked, and no other. */
export const isRight = (question: QuestionVO) =>
  !!question.options?.every((option) => isTicked(question, option) === (option.ynRight === 1))

/** A tap on an option: where several may be right it turns its tick over, elsewhere it takes the place of another. */
export function tick(question: QuestionVO, { serial }: QuestionOptionVO) {
  const several = question.type === 1
  question.userAnswer = question.options
    ?.filter((option) => {
      const before = several && isTicked(question, option)
      return option.serial === serial ? !before : before
    })
    .map((option) => option.serial)
    .join(',')
}
