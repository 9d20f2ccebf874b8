/** Milliseconds until people can have seen what is new. */
const toSee = 300
/** Milliseconds between the halves of a double tap. */
const doubleTap = 300
/** Some people tap everything twice, with up to this many milliseconds between. */
const impatience = 1000
/** Pixels between taps in the same place. */
const sameThumb = 40

/** Pages, dialogs and sheets run the animation `unseen` (styles/base.css) until a person can have seen them. So do moved rows. */
export const showNew = (element: Element) => void element.animate([], { id: 'unseen', duration: toSee })
const isUnseen = (target: EventTarget | null) =>
  (document.getAnimations() as CSSAnimation[]).some(
    ({ animationName, id, effect }) =>
      [animationName, id].includes('unseen') && (effect as KeyframeEffect).target!.contains(target as Node),
  )

const controlAt = ({ target }: Event) => (target as Element).closest('a, button, [role]') ?? (target as Element)
const isGone = (control: Element) =>
  !control.checkVisibility() || !!control.closest('[inert], [class*="-leave-active"]')
const isBackArrow = (control?: Element) => control?.matches('.back-arrow')

interface Tap {
  press: PointerEvent
  control: Element
  page: Element | null
}
const isSamePlace = ({ press }: Tap, { x, y }: MouseEvent) => Math.hypot(x - press.x, y - press.y) < sameThumb

let last: Tap | undefined
/** The tap whose listeners are running. */
let handled: Tap | undefined
/** The latest action that a tap has started, and since when people can see what it did. */
let action: (Tap & { isNext: boolean; seen: number }) | undefined
const showResult = () => action && (action.seen = performance.now())
/** In a list, the button only goes when the rows are loaded again. Then the next row moves up under the finger. */
let buttonSize: ResizeObserver | undefined

/**
 * Call it when a tap starts an action, and what it returns when the action has ended. Meanwhile the tapped button looks
 * pressed (styles/base.css).
 */
export function startAction() {
  const tap = handled
  if (!tap) return () => {}
  tap.control.toggleAttribute('data-busy', true)
  buttonSize?.disconnect()
  const isNext = action?.page === tap.page && isSamePlace(action, tap.press)
  const own = (action = { ...tap, isNext, seen: Infinity })
  return () => {
    tap.control.removeAttribute('data-busy')
    if (action !== own) return
    showResult()
    buttonSize ??= new ResizeObserver(showResult)
    buttonSize.observe(tap.control)
  }
}

/** An impatient tap in the place of an action would repeat or undo it, or press what has replaced its button. */
function isImpatient(event: MouseEvent) {
  // A tap anywhere else shows that the user has looked.
  if (!action || !isSamePlace(action, event) || !isSamePlace(action, last!.press)) return false
  const control = controlAt(event)
  // The first digit of a password may be where the button was.
  if (control.closest('main') !== action.page || control.matches('.van-key')) return false
  // Whoever goes on row by row means each tap.
  const isSecond = !action.isNext && event.timeStamp - action.press.timeStamp < impatience
  return isSecond || event.timeStamp - action.seen < toSee
}

/**
 * Drops taps that were meant for what stood there before: those on something that nobody can have seen yet, and the
 * second half of a double tap when the first has closed or replaced what it hit.
 */
export function guardTaps() {
  let press: PointerEvent
  let dropped = false

  function isMisplaced(event: MouseEvent) {
    const isDoubleTap = last && event.timeStamp - last.press.timeStamp < doubleTap && isSamePlace(last, event)
    if ((isDoubleTap && isGone(last!.control)) || isImpatient(event)) return true
    const control = controlAt(event)
    // Whoever goes back page by page taps the arrow where it stood.
    return isUnseen(event.target) && !(isBackArrow(control) && isBackArrow(last?.control))
  }

  function remember(control: Element) {
    last = handled = { press, control, page: control.closest('main') }
    setTimeout(() => (handled = undefined))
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
        if (!dropped) remember(controlAt(event))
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
  // The finger scrolls: something else comes to the place of the action.
  document.addEventListener('pointercancel', () => (action = undefined), true)
  // Whoever types means the next tap, as in a chat.
  document.addEventListener('input', () => (action = undefined), true)
  // The whole touch: without its start, moving the finger would make a picker jump.
  for (const type of ['touchstart', 'touchmove', 'touchend'])
    document.addEventListener(type, filter, { capture: true, passive: true })
  for (const type of ['mousedown', 'click']) document.addEventListener(type, filter, true)
  document.addEventListener('keydown', hold)
}
