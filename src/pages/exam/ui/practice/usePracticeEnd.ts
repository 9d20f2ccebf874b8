import type { Ref } from 'vue'
import { once } from '@/composables/actions/once'
import { alert, confirm } from '@/platform/dialogs'
import { back, onBack, open, usePage } from '@/platform/pages'
import { unanswered } from './answerSheet'
import { attempt } from './attempt'
import type { Attempt } from './useAttempt'

interface Practice {
  isLast: () => boolean
  openCard: () => unknown
  /** The user only reads the answers. */
  reciting: Ref<boolean>
}

/** Opens the report after the last question, or when the user leaves the practice. */
export function usePracticeEnd(
  { questions, sendBeforeLeaving, readCard, report }: Attempt,
  { isLast, openCard, reciting }: Practice,
) {
  const page = usePage()
  const openReport = () => open(...report())

  const { run: finish } = once(async () => {
    const card = await readCard()
    if (!card || !(await page.stays())) return
    const left = unanswered(card)
    if (!left.length) {
      void alert({ text: '您已答完全部题目，3s后为您生成练习报告！', confirmText: '我知道了', ms: 3000 })
      return page.later(3000, openReport)
    }
    if (!isLast() || left.every(({ questionId }) => questionId === questions.value.at(-1)!.id)) return
    const showResults = await confirm({
      text: '您已答至最后一题，前面还有题目未答，是否继续答题？',
      confirmText: '查看结果',
      cancelText: '继续答题',
    })
    return showResults ? openReport() : openCard()
  })

  const { run: leave } = once(async () => {
    // The report includes only answers that the service has received.
    await sendBeforeLeaving()
    await page.later(0, async () => (await openReport()) || back())
  })
  onBack((by) => {
    if (by !== 'user' || !attempt.answerCount.get() || reciting.value) return
    void leave()
    return false
  })

  return { finish }
}
