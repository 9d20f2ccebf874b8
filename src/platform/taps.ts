/**
 * Only what already stood takes a tap. The second of two quick ones, or the impatient one on a slow phone, would land on
 * what has just come there: the page below, the next question, another dialog. Keys and screen readers press no place.
 */
const timeToSee = 400
const thumb = 40

interface Place {
  x: number
  y: number
}
const isNear = (a: Place, b: Place) => Math.hypot(a.x - b.x, a.y - b.y) < thumb

/** What a tap means there: an icon may change within its button. */
function controlAt({ x, y }: Place) {
  const element = document.elementFromPoint(x, y)
  return element?.closest('a, button, li, [role=button], [role=gridcell]') ?? element
}

const whenDrawn = (then: (time: number) => void) => requestAnimationFrame(() => requestAnimationFrame(then))

/** When the last page or dialog was drawn. */
let came = 0
/** To be called when one comes on top. */
export function comes() {
  came = Infinity
  whenDrawn((time) => (came = time))
}

/** `isWaiting`: what the last tap asked for is on its way. */
export function guardTaps(isWaiting: () => boolean) {
  let start = { x: 0, y: 0 }
  let last: (Place & { control: Element | null }) | undefined
  /** When what the last tap did was drawn. */
  let answered = 0
  let early = false

  function press({ x, y, timeStamp, isPrimary }: PointerEvent) {
    if (!isPrimary) return
    start = { x, y }
    const hasChanged = (tap: NonNullable<typeof last>) =>
      timeStamp - Math.max(came, answered) < timeToSee && controlAt(tap) !== tap.control
    early = timeStamp < came || (!!last && isNear(last, start) && (isWaiting() || hasChanged(last)))
    if (!early) last = { x, y, control: controlAt(start) }
  }
  const forget = () => (last = undefined)
  /** A finger that moved did not tap. */
  const lift = (event: PointerEvent) => isNear(start, event) || forget()
  function answer() {
    answered = Infinity
    whenDrawn((time) => (answered = time))
  }
  function take(event: Event) {
    if (!early || (event instanceof MouseEvent && !event.detail)) return
    early = event.type !== 'click'
    event.stopImmediatePropagation()
    if (event.type !== 'touchstart') event.preventDefault()
  }
  /** A key that is held presses once, not also what comes next. */
  function hold(event: KeyboardEvent) {
    if (event.repeat && event.key === 'Enter' && event.target instanceof HTMLButtonElement) event.preventDefault()
  }

  const listen = { capture: true, passive: true }
  document.addEventListener('pointerdown', press, listen)
  document.addEventListener('pointerup', lift, listen)
  for (const type of ['pointercancel', 'input']) document.addEventListener(type, forget, listen)
  for (const type of ['pointerup', 'click']) document.addEventListener(type, answer, listen)
  document.addEventListener('touchstart', take, listen)
  for (const type of ['mousedown', 'click']) document.addEventListener(type, take, true)
  document.addEventListener('keydown', hold)
}
