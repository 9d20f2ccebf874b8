import { computed, reactive, ref, watch, type Ref } from 'vue'
import type { QuestionOptionVO, QuestionVO } from '@/api/exam'
import { readAnalysis } from '../questions/readAnalysis'
import { isRight, tick } from '../questions/ticks'

interface Attempt {
  questions: Ref<QuestionVO[]>
  /** Tells what is right only when it is over. */
  exam: boolean
  /** The ticks of a question are its answer. */
  give: (question: QuestionVO) => void
  /** Answers are on their way. */
  send: () => unknown
}

/** What taps and swipes do to an attempt: which question shows, what is ticked, and where the right answer is seen. */
export function useAnswering({ questions, exam, give, send }: Attempt) {
  const index = ref(0)
  const current = computed(() => questions.value[index.value])
  const isLast = () => index.value === questions.value.length - 1
  const step = (by: 1 | -1) => void (questions.value[index.value + by] && (index.value += by))

  /** All questions show their answers. */
  const reciting = ref(false)
  /** Those that do as the others don't. */
  const turned = reactive(new Set<string>())
  const isShown = ({ id }: QuestionVO) => !exam && reciting.value !== turned.has(id)
  const turn = ({ id }: QuestionVO) => turned.delete(id) || turned.add(id)
  const show = (question: QuestionVO, on: boolean) => isShown(question) === on || turn(question)
  watch(reciting, () => turned.clear())
  // Asked for ahead: it shows at once after a wrong answer.
  watch(current, (question) => question && !exam && readAnalysis(question).catch(() => {}), { immediate: true })

  function choose(question: QuestionVO, option: QuestionOptionVO) {
    const several = question.type === 1
    tick(question, option)
    // A practice counts an answer of several options once it is whole; an exam takes what is ticked when it ends.
    if (exam || !several) give(question)
    if (several) return
    const done = exam || isRight(question)
    show(question, !done)
    if (done) step(1)
    send()
  }

  /** A wrong choice of several is looked at before one goes on. */
  function nextQuestion(question: QuestionVO) {
    const several = question.type === 1 && !!question.userAnswer
    if (several && !exam && !isRight(question) && !isShown(question)) turn(question)
    else step(1)
    if (!several) return
    give(question)
    send()
  }

  /** On the way forward, the ticks that a finger leaves behind are the answer. */
  function swipe(to: number) {
    const question = current.value!
    if (to < index.value || !question.userAnswer) return
    if (question.type === 1) show(question, true)
    give(question)
    send()
  }

  return { index, current, isLast, step, reciting, isShown, turn, choose, swipe, nextQuestion }
}
