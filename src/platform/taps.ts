/** Pages, dialogs and sheets run the animation `unseen` (styles/base.css) until a person can have seen them. */
const isUnseen = (target: EventTarget | null) =>
  (document.getAnimations() as CSSAnimation[]).some(
    ({ animationName, effect }) =>
      animationName === 'unseen' && (effect as KeyframeEffect).target!.contains(target as Node),
  )

const controlAt = ({ target }: Event) => (target as Element).closest('a, button, [role]') ?? (target as Element)
const isGone = (control: Element) =>
  !control.checkVisibility() || !!control.closest('[inert], [class*="-leave-active"]')
const isBackArrow = (control?: Element) => control?.matches('.back-arrow')

/**
 * Drops taps that were meant for what stood there before: those on something that nobody can have seen yet, and the
 * second half of a double tap when the first has closed or replaced what it hit.
 */
export function guardTaps() {
  let press: PointerEvent
  let last: { press: PointerEvent; control: Element } | undefined
  let dropped = false

  function isDoubleTap({ timeStamp, x, y }: MouseEvent) {
    if (!last) return false
    const { press } = last
    return timeStamp - press.timeStamp < 300 && Math.hypot(x - press.x, y - press.y) < 40
  }
  function isMisplaced(event: MouseEvent) {
    if (isDoubleTap(event) && isGone(last!.control)) return true
    const control = controlAt(event)
    // Whoever goes back page by page taps the arrow where it stood.
    return isUnseen(event.target) && !(isBackArrow(control) && isBackArrow(last?.control))
  }

  function start(event: PointerEvent) {
    press = event
    dropped = isMisplaced(event)
  }
  function filter(event: Event) {
    if (event instanceof MouseEvent && event.type === 'click') {
      // Keys and screen readers press no place.
      if (!event.detail) dropped = event.isTrusted && isUnseen(event.target)
      else {
        // Something may have come while the finger was down.
        dropped ||= isMisplaced(event)
        if (!dropped) last = { press, control: controlAt(event) }
      }
    }
    if (!dropped) return
    event.stopImmediatePropagation()
    // A finger may still scroll.
    if (event instanceof MouseEvent) event.preventDefault()
  }
  /** A key that is held presses once, not also what comes next. */
  function hold(event: KeyboardEvent) {
    if (event.repeat && event.key === 'Enter' && event.target instanceof HTMLButtonElement) event.preventDefault()
  }

  document.addEventListener('pointerdown', start, true)
  // The whole touch: without its start, moving the finger would make a picker jump.
  for (const type of ['touchstart', 'touchmove', 'touchend'])
    document.addEventListener(type, filter, { capture: true, passive: true })
  for (const type of ['mousedown', 'click']) document.addEventListener(type, filter, true)
  document.addEventListener('keydown', hold)
}
