import { computed, reactive, watch } from 'vue'
import type { AnswerSheetItemVO, AnswerSheetSectionVO, QuestionVO } from '@/api/exam'
import { practiceModes, type PracticeQuery } from '@/api/practiceModes'
import { useRecord } from '@/composables/records/useRecord'
import { toast } from '@/platform/dialogs'
import { back, usePage } from '@/platform/pages'
import { useSession } from '@/store/session'
import { $http, isOK, rowsOf } from '@/utils/request'
import { answerQueue } from './answerQueue'
import { sectionsOf } from './answerSheet'
import { attempt } from './attempt'

/** When an attempt is opened again, its answers may still be on their way. Using the same queue keeps them in order. */
let lastAttempt: { id?: string; queue?: ReturnType<typeof answerQueue> } = {}

/** An attempt at a paper or practice: its questions, the queue of answers, and the answer card. */
export function useAttempt(query: PracticeQuery) {
  const model = attempt.testModel.get() ?? 1
  const mode = practiceModes[model]
  const page = usePage()
  const session = useSession()
  const { userId } = session
  const isSameUser = () => session.userId === userId

  const { record, state, load } = useRecord(
    // Begins the attempt, which is in the user's records then.
    () => $http.post(mode.fetch, mode.fetchFields(query), { urlencoded: true }),
    { reloads: false },
  )
  /** Reactive, because answers and notes are saved on the questions themselves. */
  const questions = computed(() => reactive(rowsOf(record.value?.questions)))

  let queue = answerQueue(({ id: questionId, type }, answer) =>
    $http.post(mode.submit, {
      ...mode.answerFields(query),
      timesId: record.value!.id,
      answers: [{ questionId, type, answer, userId: session.userId }],
    }),
  )
  /** Stored, because the phone may end the app in the middle of an exam. */
  function storePending() {
    if (!isSameUser()) return
    const pending = queue.list()
    attempt.unsent.set({ ...attempt.unsent.get(), [record.value!.id]: pending.length ? pending : undefined })
  }
  function queueAnswer(question: QuestionVO) {
    queue.add(question)
    storePending()
  }
  const sendPending = () => queue.flush().finally(storePending)

  attempt.answerCount.set(0)
  watch(record, (times) => {
    if (lastAttempt.queue && lastAttempt.id === times!.id) queue = lastAttempt.queue
    lastAttempt = { id: times!.id, queue }
    for (const { id, userAnswer } of attempt.unsent.get()?.[times!.id] ?? []) {
      const question = questions.value.find((question) => question.id === id)
      if (question) queueAnswer(Object.assign(question, { userAnswer }))
    }
    void sendPending().catch(() => {})

    if (questions.value.length) attempt.answerCount.set(Number(query.doneNum) || 0)
    else {
      toast('该模块暂无相关试卷信息！')
      void page.later(1000, back)
    }
  })

  /** Resolves to true when the service has all answers. */
  async function send() {
    attempt.answerCount.set((attempt.answerCount.get() ?? 0) + 1)
    return sendPending().catch(() => false)
  }

  const twoSeconds = () => new Promise((passed) => setTimeout(passed, 2000))
  /** Retries until another user signs in. */
  const sendUntilReceived = (): Promise<unknown> =>
    sendPending().catch(() => twoSeconds().then(() => isSameUser() && sendUntilReceived()))
  /** Waits at most two seconds before the page is left. Sending goes on in the background. */
  const sendBeforeLeaving = () => Promise.race([sendUntilReceived(), twoSeconds()])

  /** Sends pending answers first. Undefined when the service refused. */
  async function readCard() {
    await sendPending().catch(() => {})
    const card = await $http.get(mode.card, { timesId: record.value!.id })
    return isOK(card) ? sectionsOf(rowsOf<AnswerSheetItemVO | AnswerSheetSectionVO>(card.data)) : undefined
  }

  /** Remembers the attempt for its report. Returns the report's address, which includes the query for another attempt. */
  const report = () => {
    // Not before: the user may look at other attempts meanwhile.
    attempt.testModel.set(model)
    attempt.report.set({ timesId: record.value!.id, subjectName: mode.subject(query, questions.value[0]) })
    const { examId, examName, examTime } = query
    return ['pages/exam/test/practice/testResult', { timesId: record.value!.id, examId, examName, examTime }] as const
  }

  return { mode, record, state, load, questions, queueAnswer, send, sendPending, sendBeforeLeaving, readCard, report }
}

export type Attempt = ReturnType<typeof useAttempt>
