import { watch } from 'vue'
import type { PracticeMode } from '@/api/practiceModes'
import { once } from '@/composables/actions/once'
import { alert, confirm, refuseDialog } from '@/platform/dialogs'
import { onBack, replace, usePage } from '@/platform/pages'
import { $http, isOK } from '@/utils/request'
import { openIn } from './answerSheet'
import type { Attempt } from './useAttempt'
import { useExamClock } from './useExamClock'

/** An exam ends when it is handed in, by the person or by its clock; its report takes its place. */
export function useExamEnd(handInPath: NonNullable<PracticeMode['handIn']>, minutes: number, attempt: Attempt) {
  const { record, deliver, readCard, report } = attempt
  const page = usePage()
  let ended = false

  async function handIn() {
    if (!isOK(await $http.post(handInPath, { timesId: record.value!.id }, { urlencoded: true }))) return false
    ended = true
    clock.stop()
    void page.later(0, () => replace(...report()))
    return true
  }
  const { run: submitTest, busy } = once(async () => {
    await deliver()
    const card = await readCard()
    if (!card) return
    const sure = { text: '您还有题目尚未作答，确定要结束考试吗？', confirmText: '确定交卷' }
    if (!openIn(card) || (await confirm(sure))) await handIn()
  })

  async function timeOver() {
    refuseDialog()
    void alert({ text: '考试已结束，3s后将自动交卷并生成测试报告哦~', confirmText: '我知道了', ms: 3000 })
    await new Promise((passed) => setTimeout(passed, 3000))
    const again = { text: '网络不通，试卷还没有交上去。您的答案都在。', confirmText: '再交一次' }
    // The person may have handed it in at the last moment.
    while (!ended) {
      await deliver().catch(() => {})
      if ((await handIn().catch(() => false)) || !(await confirm(again))) return
    }
  }
  const clock = useExamClock({
    soon: () => alert({ text: '距离考试结束还有15分钟，请尽快作答哦~', confirmText: '我知道了' }),
    over: timeOver,
  })
  watch(record, (times) => clock.run(times?.createTime ?? '', minutes))

  onBack(async (by) => {
    if (by === 'page' || ended || !record.value?.questions?.length) return
    const sure = { text: '考试尚未结束，确定退出考试吗?', confirmText: '退出考试', cancelText: '继续答题' }
    if (!(await confirm(sure))) return false
    // It stays open at the service, with all that is ticked.
    void deliver().catch(() => {})
  })

  return { time: clock.time, submitTest, busy }
}
