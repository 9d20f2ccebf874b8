import type { QuestionOptionVO, QuestionVO } from '@/api/exam'

/** The service stores the selected options in `userAnswer`, as serials joined by ",". */
export const isTicked = ({ userAnswer }: QuestionVO, { serial }: QuestionOptionVO) =>
  !!userAnswer?.split(',').includes(serial)

export const isRight = (question: QuestionVO) =>
  !!question.options?.every((option) => isTicked(question, option) === (option.ynRight === 1))

/** Toggles the option of a multiple-choice question. In other questions it replaces the selected one. */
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
