const duration = 500
/** In pixels. */
const maxMove = 10

let timer: ReturnType<typeof setTimeout> | undefined
let start = { x: 0, y: 0 }
const stop = () => clearTimeout(timer)

/** Phones may send a click when the finger is lifted, which would hit whatever has just opened. */
function ignoreClick() {
  const nextTouch = new AbortController()
  const options = { capture: true, signal: nextTouch.signal }
  const ignore = (event: Event) => {
    event.preventDefault()
    event.stopPropagation()
  }
  addEventListener('click', ignore, options)
  addEventListener('pointerdown', () => nextTouch.abort(), options)
}

/** Returns listeners for `v-on`. */
export const longPress = (action: () => void) => ({
  pointerdown({ x, y, isPrimary }: PointerEvent) {
    stop()
    if (!isPrimary) return
    start = { x, y }
    timer = setTimeout(() => {
      ignoreClick()
      action()
    }, duration)
  },
  pointermove: ({ x, y }: PointerEvent) => Math.hypot(x - start.x, y - start.y) > maxMove && stop(),
  pointerup: stop,
  pointercancel: stop,
  // Suppresses the phone's own menu for pictures and texts.
  contextmenu: (event: Event) => event.preventDefault(),
})
