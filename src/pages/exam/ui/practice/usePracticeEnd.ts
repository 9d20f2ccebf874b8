import type { Ref } from 'vue'
import { once } from '@/composables/actions/once'
import { alert, confirm } from '@/platform/dialogs'
import { back, current, onBack, open, usePage } from '@/platform/pages'
import { openIn } from './answerSheet'
import { attempt } from './attempt'
import type { Attempt } from './useAttempt'

interface Practice {
  isLast: () => boolean
  openCard: () => unknown
  /** Nothing is answered, only read. */
  reciting: Ref<boolean>
}

/** A practice ends with its last open question, or when one has had enough: either way a report lies over it. */
export function usePracticeEnd(
  { questions, follow, readCard, report }: Attempt,
  { isLast, openCard, reciting }: Practice,
) {
  const page = usePage()
  const toReport = () => open(...report())

  const { run: finish } = once(async () => {
    const card = await readCard()
    if (!card || current() !== page) return
    const left = openIn(card)
    if (!left.length) {
      void alert({ text: '您已答完全部题目，3s后为您生成练习报告！', confirmText: '我知道了', ms: 3000 })
      return page.later(3000, toReport)
    }
    if (!isLast() || left.every(({ questionId }) => questionId === questions.value.at(-1)!.id)) return
    const enough = await confirm({
      text: '您已答至最后一题，前面还有题目未答，是否继续答题？',
      confirmText: '查看结果',
      cancelText: '继续答题',
    })
    return enough ? toReport() : openCard()
  })

  const { run: leave } = once(async () => {
    // The report counts what has arrived.
    await follow()
    await page.later(0, async () => (await toReport()) || back())
  })
  onBack((by) => {
    if (by === 'page' || !attempt.answers.get() || reciting.value) return
    void leave()
    return false
  })

  return { finish }
}
