import { watch } from 'vue'
import type { PracticeMode } from '@/api/practiceModes'
import { once } from '@/composables/actions/once'
import { newestRows } from '@/composables/actions/sendNew'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { alert, confirm, dismissDialog, shownToast, toast } from '@/platform/dialogs'
import { onBack, replace, usePage } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'
import { openIn } from './answerSheet'
import { attempt as kept } from './attempt'
import type { Attempt } from './useAttempt'
import { useExamClock } from './useExamClock'

/** An exam ends when it is handed in, by the person or by its clock; its report takes its place. */
export function useExamEnd(mode: PracticeMode, minutes: number, attempt: Attempt) {
  const { record, deliver, follow, readCard, report } = attempt
  const page = usePage()
  let ended = false

  /** The answer to an earlier try may be lost, and the service takes no paper twice. */
  async function isIn() {
    const exams = await newestRows(mode.log!, { categoryId: kept.categoryId.get() }).catch(() => [])
    return exams.some(({ timesId, ynSubmit }) => timesId === record.value!.id && Number(ynSubmit) === 1)
  }
  /** Answers what is in the way; nothing once it has arrived, or when the person is asked to sign in. */
  async function handIn() {
    const sent = { timesId: record.value!.id }
    const answer = await $http.post(mode.handIn!, sent, { urlencoded: true }).catch(() => undefined)
    if (Number(answer?.code) === 401) return
    if (!isOK(answer) && !(await isIn())) return answer?.msg || '没有收到回音，试卷可能还没有交上去。您的答案都在。'
    // What was said of the lost answer.
    shownToast.value = undefined
    ended = true
    clock.stop()
    void page.later(0, () => replace(...report()))
  }
  const { run: submitTest, busy } = once(async () => {
    await deliver()
    const card = await readCard()
    if (!card) return
    const sure = { text: '您还有题目尚未作答，确定要结束考试吗？', confirmText: '确定交卷' }
    if (openIn(card).length && !(await confirm(sure))) return
    const obstacle = await handIn()
    if (obstacle) toast(obstacle)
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
    // The person may have handed it in at the last moment.
    while (!ended) {
      await deliver().catch(() => {})
      const obstacle = await handIn()
      if (!obstacle || !(await confirm({ text: obstacle, confirmText: '再交一次' }))) return
    }
  }
  onSignIn(() => overdue && handInLate())
  const clock = useExamClock({
    soon: () => alert({ text: '距离考试结束还有15分钟，请尽快作答哦~', confirmText: '我知道了' }),
    over: timeOver,
  })
  watch(record, (times) => clock.run(times?.createTime ?? '', minutes))

  onBack(async (by) => {
    if (by === 'page' || ended || !record.value?.questions?.length) return
    const sure = {
      text: '考试尚未结束，确定退出考试吗?',
      confirmText: '退出考试',
      cancelText: '继续答题',
      destructive: true,
    }
    if (!(await confirm(sure))) return false
    // It stays open at the service, with all that is ticked.
    void follow()
  })

  return { time: clock.time, submitTest, busy }
}
