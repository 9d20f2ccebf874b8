const halfSecond = 500
const stillTouch = 10

let timer: ReturnType<typeof setTimeout> | undefined
let start = { x: 0, y: 0 }
const stop = () => clearTimeout(timer)

/** A phone may click when the finger leaves, on what opened beneath it. The next touch counts again. */
function ignoreClick() {
  const next = new AbortController()
  const heard = { capture: true, signal: next.signal }
  const ignore = (event: Event) => {
    event.preventDefault()
    event.stopPropagation()
  }
  addEventListener('click', ignore, heard)
  addEventListener('pointerdown', () => next.abort(), heard)
}

/** Listeners, for `v-on`, of what a finger can rest on. */
export const longPress = (action: () => void) => ({
  pointerdown({ x, y, isPrimary }: PointerEvent) {
    stop()
    if (!isPrimary) return
    start = { x, y }
    timer = setTimeout(() => {
      ignoreClick()
      action()
    }, halfSecond)
  },
  pointermove: ({ x, y }: PointerEvent) => Math.hypot(x - start.x, y - start.y) > stillTouch && stop(),
  pointerup: stop,
  pointercancel: stop,
  // The phone's own menu for pictures and texts.
  contextmenu: (event: Event) => event.preventDefault(),
})
