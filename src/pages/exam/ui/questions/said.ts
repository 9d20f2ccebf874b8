import { shallowRef, watch } from 'vue'
import type { QuestionNoteVO, QuestionVO } from '@/api/exam'

/** What the user keeps of a question: a star, a note. It is the same on all pages that show it, also on those below. */
type Kept = Pick<QuestionVO, 'id'> & Partial<Pick<QuestionVO, 'ynCollect'>> & { note?: QuestionNoteVO }

const said = shallowRef<Kept>()
export const tellKept = (kept: Kept) => (said.value = kept)

export const followKept = (questions: () => QuestionVO[]) =>
  watch(said, (kept) => {
    const { id, note, ...star } = kept!
    const question = questions().find((question) => question.id === id)
    if (question) Object.assign(question, star)
    // An analysis that is still to come brings it along.
    if (note && question?.analysisVO) question.analysisVO.note = note
  })
