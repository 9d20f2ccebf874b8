import { onScopeDispose, ref } from 'vue'

/** Seconds left until a deadline. Reads the clock instead of counting ticks, because timers stop while a phone sleeps. */
export function useCountdown() {
  const left = ref(0)
  let timer: ReturnType<typeof setInterval>
  const stop = () => {
    clearInterval(timer)
    left.value = 0
  }
  function start(seconds: number, ended?: () => void) {
    stop()
    const deadline = Date.now() + seconds * 1000
    left.value = seconds
    timer = setInterval(() => {
      left.value = Math.max(0, Math.round((deadline - Date.now()) / 1000))
      if (left.value) return
      stop()
      ended?.()
    }, 1000)
  }
  onScopeDispose(stop)
  return { left, start, stop }
}
