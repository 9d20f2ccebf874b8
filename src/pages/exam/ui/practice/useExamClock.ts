import { computed, watch } from 'vue'
import { useCountdown } from '@/composables/forms/useCountdown'
import { parseTime, serviceNow } from '@/utils/chinaTime'

const lastQuarter = 15 * 60
const twoDigits = (part: number) => String(part).padStart(2, '0')

/**
 * Counts down to the deadline, also while the phone sleeps. `onLastQuarter` is called once when fifteen minutes are
 * left.
 */
export function useExamClock({ onLastQuarter, onTimeUp }: { onLastQuarter: () => void; onTimeUp: () => void }) {
  const { left, start, stop } = useCountdown()
  const time = computed(() => `${twoDigits(Math.floor(left.value / 60))}:${twoDigits(left.value % 60)}`)

  /** `began` is the attempt's `createTime`. Exams without a duration never end. */
  function run(began: string, minutes: number) {
    if (!(minutes > 0)) return
    const used = Math.max(0, (serviceNow() - parseTime(began)) / 1000 || 0)
    start(Math.max(0, Math.round(minutes * 60 - used)), onTimeUp)
    const stopWatching = watch(left, (seconds) => {
      if (seconds <= lastQuarter || seconds >= lastQuarter + 60) return
      stopWatching()
      onLastQuarter()
    })
  }
  return { time, run, stop }
}
