import { computed, reactive, watch } from 'vue'
import type { AnswerSheetItemVO, AnswerSheetSectionVO, QuestionVO } from '@/api/exam'
import type { PracticeMode, PracticeQuery } from '@/api/practiceModes'
import { useRecord } from '@/composables/records/useRecord'
import { toast } from '@/platform/dialogs'
import { back, usePage } from '@/platform/pages'
import { useSession } from '@/store/session'
import { $http, isOK, rowsOf } from '@/utils/request'
import { answerPost } from './answerPost'
import { sectionsOf } from './answerSheet'
import { attempt } from './attempt'

/** Answers may still be on their way when an attempt that was left is opened again: no newer one overtakes them. */
let latest: { id?: string; post?: ReturnType<typeof answerPost> } = {}

/** An attempt at the service: its questions, the answers on their way there, its answer card and its end. */
export function useAttempt(mode: PracticeMode, query: PracticeQuery) {
  const page = usePage()
  const session = useSession()
  const { userId } = session
  const isOwn = () => session.userId === userId

  const { record, state, load } = useRecord(
    () => $http.post(mode.fetch, mode.fetchFields(query), { urlencoded: true }),
    {
      form: true,
    },
  )
  /** Ticks and notes are kept on the questions themselves. */
  const questions = computed(() => reactive(rowsOf(record.value?.questions)))

  let post = answerPost(({ id: questionId, type }, answer) =>
    $http.post(mode.submit, {
      ...mode.answerFields(query),
      timesId: record.value!.id,
      answers: [{ questionId, type, answer, userId: session.userId }],
    }),
  )
  /** They outlive the app: on a weak signal a phone may end it in the middle of an exam. */
  function keepUnsent() {
    if (!isOwn()) return
    const waiting = post.waiting()
    attempt.unsent.set({ ...attempt.unsent.get(), [record.value!.id]: waiting.length ? waiting : undefined })
  }
  function give(question: QuestionVO) {
    post.give(question)
    keepUnsent()
  }
  const deliver = () => post.deliver().finally(keepUnsent)

  attempt.answers.set(0)
  watch(record, (times) => {
    if (latest.post && latest.id === times!.id) post = latest.post
    latest = { id: times!.id, post }
    for (const { id, userAnswer } of attempt.unsent.get()?.[times!.id] ?? []) {
      const question = questions.value.find((question) => question.id === id)
      if (question) give(Object.assign(question, { userAnswer }))
    }
    void deliver().catch(() => {})

    const [first] = questions.value
    if (first) {
      attempt.answers.set(Number(query.doneNum) || 0)
      attempt.report.set({ timesId: times!.id, subjectName: mode.subject(query, first) })
    } else {
      toast('该模块暂无相关试卷信息！')
      void page.later(1000, back)
    }
  })

  /** Says whether all that was given has arrived. */
  async function send() {
    attempt.answers.set((attempt.answers.get() ?? 0) + 1)
    return deliver().catch(() => false)
  }

  const pause = () => new Promise((passed) => setTimeout(passed, 2000))
  /** Tries on as long as its own person is signed in. */
  const arrive = (): Promise<unknown> => deliver().catch(() => pause().then(() => isOwn() && arrive()))
  /** For who leaves: a weak signal holds nobody back, and the rest follows once it can. */
  const follow = () => Promise.race([arrive(), pause()])

  /** How the questions stand at the service, which gets what it still lacks; nothing when it refused to say. */
  async function readCard() {
    await deliver().catch(() => {})
    const card = await $http.get(mode.card, { timesId: record.value!.id })
    return isOK(card) ? sectionsOf(rowsOf<AnswerSheetItemVO | AnswerSheetSectionVO>(card.data)) : undefined
  }

  /** The report's page; it carries what the attempt was opened with, for another try. */
  const report = () => {
    const { examId, examName, examTime } = query
    return ['pages/exam/test/practice/testResult', { timesId: record.value!.id, examId, examName, examTime }] as const
  }

  return { record, state, load, questions, give, send, deliver, follow, readCard, report }
}

export type Attempt = ReturnType<typeof useAttempt>
