import { computed, reactive, ref, watch, type Ref } from 'vue'
import type { QuestionOptionVO, QuestionVO } from '@/api/exam'
import { keep, keepState } from '@/platform/pages'
import { loadAnalysis } from '../questions/loadAnalysis'
import { isRight, tick } from '../questions/ticks'

interface Attempt {
  record: Ref<{ id: string } | undefined>
  questions: Ref<QuestionVO[]>
  /** Results are hidden until an exam ends. */
  exam: boolean
  /** Queues the question's answer for sending. */
  queueAnswer: (question: QuestionVO) => void
  send: () => unknown
}

/** Handles taps and swipes: the current question, the selected options, and which answers are visible. */
export function useAnswering({ record, questions, exam, queueAnswer, send }: Attempt) {
  const index = keepState(ref(0))
  const dropped = keep(() => record.value?.id)
  // The service may have begun another attempt, with other questions.
  watch(record, (attempt) => dropped && attempt!.id !== dropped && (index.value = 0))
  const current = computed(() => questions.value[index.value])
  const isLast = () => index.value === questions.value.length - 1
  const step = (offset: 1 | -1) => void (questions.value[index.value + offset] && (index.value += offset))

  /** Shows the answers of all questions, for learning by heart. */
  const reciting = keepState(ref(false))
  /** Questions that differ from `reciting`. */
  const exceptions = reactive(new Set<string>())
  const isShown = ({ id }: QuestionVO) => !exam && reciting.value !== exceptions.has(id)
  const toggleShown = ({ id }: QuestionVO) => exceptions.delete(id) || exceptions.add(id)
  const show = (question: QuestionVO, on: boolean) => isShown(question) === on || toggleShown(question)
  watch(reciting, () => exceptions.clear())
  // Loaded early, to be shown immediately after a wrong answer.
  watch(current, (question) => question && !exam && loadAnalysis(question).catch(() => {}), { immediate: true })

  function choose(question: QuestionVO, option: QuestionOptionVO) {
    const isMultiple = question.type === 1
    tick(question, option)
    // In a practice, a multiple-choice answer counts when the user moves on. An exam counts what is selected at the
    // end.
    if (exam || !isMultiple) queueAnswer(question)
    if (isMultiple) return
    const done = exam || isRight(question)
    show(question, !done)
    if (done) step(1)
    send()
  }

  /** After a wrong multiple-choice answer, the first tap shows the right one. */
  function nextQuestion(question: QuestionVO) {
    const isMultiple = question.type === 1 && !!question.userAnswer
    if (isMultiple && !exam && !isRight(question) && !isShown(question)) toggleShown(question)
    else step(1)
    if (!isMultiple) return
    queueAnswer(question)
    send()
  }

  /** Swiping forward submits the selected options. */
  function swipe(to: number) {
    const question = current.value!
    if (to < index.value || !question.userAnswer) return
    if (question.type === 1) show(question, true)
    queueAnswer(question)
    send()
  }

  return { index, current, isLast, step, reciting, isShown, toggleShown, choose, swipe, nextQuestion }
}
