import { watch } from 'vue'
import type { PracticeMode } from '@/api/practiceModes'
import { once } from '@/composables/actions/once'
import { newestRows } from '@/composables/actions/sendNew'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { alert, confirm, dismissDialog, shownToast, toast } from '@/platform/dialogs'
import { onBack, replace, usePage } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'
import { unanswered } from './answerSheet'
import { attempt as kept } from './attempt'
import type { Attempt } from './useAttempt'
import { useExamClock } from './useExamClock'

const noResponse = '没有收到回音，试卷可能还没有交上去。您的答案都在。'

/** Hands in the exam when the user does or when the time is up, and shows the report. */
export function useExamEnd(mode: PracticeMode, minutes: number, attempt: Attempt) {
  const { record, sendPending, sendBeforeLeaving, readCard, report } = attempt
  const page = usePage()
  let ended = false

  /** The service accepts a paper only once, and the answer to an earlier request may have been lost. */
  async function isHandedIn() {
    const exams = await newestRows(mode.log!, { categoryId: kept.categoryId.get(), size: 999 }).catch(() => [])
    return exams.some(({ timesId, ynSubmit }) => timesId === record.value!.id && Number(ynSubmit) === 1)
  }
  /** Returns the error message. Undefined on success, or when the user has to sign in first. */
  async function handIn() {
    const sent = { timesId: record.value!.id }
    const answer = await $http.post(mode.handIn!, sent, { urlencoded: true }).catch(() => undefined)
    if (Number(answer?.code) === 401) return
    if (!isOK(answer) && !(await isHandedIn())) return answer?.msg || noResponse
    // Hides the error message of the lost request.
    shownToast.value = undefined
    ended = true
    clock.stop()
    void page.later(0, () => replace(...report()))
  }
  const { run: submitTest, busy } = once(async () => {
    await sendPending()
    const card = await readCard()
    if (!card) return
    const question = { text: '您还有题目尚未作答，确定要结束考试吗？', confirmText: '确定交卷' }
    if (unanswered(card).length && !(await confirm(question))) return
    const error = await handIn()
    if (error) toast(error)
  })

  let overdue = false
  async function timeOver() {
    dismissDialog()
    void alert({ text: '考试已结束，3s后将自动交卷并生成测试报告哦~', confirmText: '我知道了', ms: 3000 })
    await new Promise((passed) => setTimeout(passed, 3000))
    overdue = true
    await handInLate()
  }
  async function handInLate() {
    // The user may have handed it in at the last moment.
    while (!ended) {
      // Twice, because answers that are on their way fail when the line comes back. As long as there is no response, the exam
      // must not be handed in without them.
      const error = await sendPending()
        .catch(() => false)
        .then((isSent) => isSent || sendPending())
        .then(handIn, () => noResponse)
      if (!error || !(await confirm({ text: error, confirmText: '再交一次' }))) return
    }
  }
  onSignIn(() => overdue && handInLate())
  const clock = useExamClock({
    onLastQuarter: () => alert({ text: '距离考试结束还有15分钟，请尽快作答哦~', confirmText: '我知道了' }),
    onTimeUp: timeOver,
  })
  watch(record, (times) => clock.run(times?.createTime ?? '', minutes))

  onBack(async (by) => {
    if (by === 'page' || ended || !record.value?.questions?.length) return
    const question = {
      text: '考试尚未结束，确定退出考试吗?',
      confirmText: '退出考试',
      cancelText: '继续答题',
      destructive: true,
    }
    if (!(await confirm(question))) return false
    // The user can continue the exam later.
    void sendBeforeLeaving()
  })

  return { time: clock.time, submitTest, busy }
}
