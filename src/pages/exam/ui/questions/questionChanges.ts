import { shallowRef, watch } from 'vue'
import type { QuestionNoteVO, QuestionVO } from '@/api/exam'

/** A star or note that the user changed. All open pages with the question show the change. */
type Change = Pick<QuestionVO, 'id'> & Partial<Pick<QuestionVO, 'ynCollect'>> & { note?: QuestionNoteVO }

const questionChanges = shallowRef<Change>()
export const shareChange = (change: Change) => (questionChanges.value = change)

export const applyChanges = (questions: () => QuestionVO[]) =>
  watch(questionChanges, (change) => {
    const { id, note, ...star } = change!
    const question = questions().find((question) => question.id === id)
    if (question) Object.assign(question, star)
    // Without an analysis there is nothing to update: it will be loaded with the new note.
    if (note && question?.analysisVO) question.analysisVO.note = note
  })
