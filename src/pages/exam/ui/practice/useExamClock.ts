import { computed, watch } from 'vue'
import { useCountdown } from '@/composables/forms/useCountdown'
import { parseTime, serviceNow } from '@/utils/chinaTime'

const lastQuarter = 15 * 60
const twoDigits = (part: number) => String(part).padStart(2, '0')

/**
 * The clock of an exam, counted from its deadline: the time goes on while the phone sleeps. `soon` comes once, as the
 * last fifteen minutes are about to begin, and `over` when nothing is left.
 */
export function useExamClock({ soon, over }: { soon: () => void; over: () => void }) {
  const { left, start, stop } = useCountdown()
  const time = computed(() => `${twoDigits(Math.floor(left.value / 60))}:${twoDigits(left.value % 60)}`)

  /** `began` is the attempt's `createTime`. An exam without a length has no clock, and no end. */
  function run(began: string, minutes: number) {
    if (!(minutes > 0)) return
    const used = Math.max(0, (serviceNow() - parseTime(began)) / 1000 || 0)
    start(Math.max(0, Math.round(minutes * 60 - used)), over)
    const told = watch(left, (seconds) => {
      if (seconds <= lastQuarter || seconds >= lastQuarter + 60) return
      told()
      soon()
    })
  }
  return { time, run, stop }
}
