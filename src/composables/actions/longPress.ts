const halfSecond = 500
const stillTouch = 10

let timer: ReturnType<typeof setTimeout> | undefined
let start = { x: 0, y: 0 }
const stop = () => clearTimeout(timer)

/** Listeners, for `v-on`, of what a finger can rest on. */
export const longPress = (action: () => void) => ({
  pointerdown({ x, y, isPrimary }: PointerEvent) {
    stop()
    if (!isPrimary) return
    start = { x, y }
    timer = setTimeout(action, halfSecond)
  },
  pointermove: ({ x, y }: PointerEvent) => Math.hypot(x - start.x, y - start.y) > stillTouch && stop(),
  pointerup: stop,
  pointercancel: stop,
  // The phone's own menu for pictures and texts.
  contextmenu: (event: Event) => event.preventDefault(),
})
