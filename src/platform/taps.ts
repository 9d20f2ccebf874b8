/** Pages, dialogs and sheets run the animation `unseen` (styles/base.css) until a person can have seen them. */
const isUnseen = (target: Element) =>
  (document.getAnimations() as CSSAnimation[]).some(
    ({ animationName, effect }) => animationName === 'unseen' && (effect as KeyframeEffect).target!.contains(target),
  )

const controlAt = ({ target }: Event) => (target as Element).closest('a, button, [role]') ?? (target as Element)
const isGone = (control: Element) =>
  !control.checkVisibility() || !!control.closest('[inert], [class*="-leave-active"]')
const isArrow = (control: Element) => control.matches('.back-arrow')

/** Drops taps that were meant for what stood there before. */
export function guardTaps() {
  let last: { tap: MouseEvent; control: Element } | undefined
  let dropped = false

  const isDoubleTap = ({ timeStamp, x, y }: MouseEvent) =>
    !!last && timeStamp - last.tap.timeStamp < 300 && Math.hypot(x - last.tap.x, y - last.tap.y) < 40

  function isMisplaced(event: MouseEvent) {
    const control = controlAt(event)
    if (isDoubleTap(event) && isGone(last!.control)) return true
    // Who goes back page by page taps the arrow where it stood.
    const goesOnBack = isArrow(control) && !!last && isArrow(last.control)
    return !goesOnBack && isUnseen(control)
  }

  function press(event: PointerEvent) {
    dropped = isMisplaced(event)
  }
  function filter(event: Event) {
    if (event.type === 'click') {
      const tap = event as MouseEvent
      // Keys and screen readers press no place.
      if (!tap.detail) return
      // Something may have come while the finger was down.
      dropped ||= isMisplaced(tap)
      if (!dropped) last = { tap, control: controlAt(tap) }
    }
    if (!dropped) return
    event.stopImmediatePropagation()
    // Without its touch a drag would not scroll.
    if (event.type !== 'touchstart') event.preventDefault()
  }
  /** A key that is held presses once, not also what comes next. */
  function hold(event: KeyboardEvent) {
    if (event.repeat && event.key === 'Enter' && event.target instanceof HTMLButtonElement) event.preventDefault()
  }

  document.addEventListener('pointerdown', press, true)
  document.addEventListener('touchstart', filter, { capture: true, passive: true })
  for (const type of ['mousedown', 'click']) document.addEventListener(type, filter, true)
  document.addEventListener('keydown', hold)
}
