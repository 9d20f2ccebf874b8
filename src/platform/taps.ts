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
/** Without numbers: a counter, a digit or an icon has none. */
const wordsOf = (control: Element) => control.textContent.replace(/[\d\s]/g, '')

interface Tap {
  press: PointerEvent
  control: Element
  words: string
  page: Element | null
}
const isSamePlace = ({ press }: Tap, { x, y }: MouseEvent) => Math.hypot(x - press.x, y - press.y) < 40

let last: Tap | undefined
/** The tap whose listeners are running. */
let handled: Tap | undefined
/** The tap that started the latest action, and when that ended. */
let done: { tap: Tap; at: number } | undefined

/** Call it when a tap starts an action, and what it returns when the action has ended. */
export function startAction() {
  const tap = handled
  return () => {
    // Further taps on the busy button had no effect. One anywhere else shows that the user has looked.
    if (!tap || last?.control !== tap.control) return
    last = { ...tap, press: last.press }
    done = { tap: last, at: performance.now() }
  }
}

/** An impatient tap on the button of an action hits what has replaced it: the next action, or the same one for another row. */
function isForReplaced(event: MouseEvent) {
  if (!done || done.tap !== last || !isSamePlace(last, event)) return false
  const { press, control, words, page } = last
  if (event.timeStamp - press.timeStamp > 1000 && event.timeStamp - done.at > 400) return false
  const now = controlAt(event)
  return now.closest('main') === page && !!wordsOf(now) && (now !== control || wordsOf(now) !== words)
}

/**
 * Drops taps that were meant for what stood there before: those on something that nobody can have seen yet, and the
 * second half of a double tap when the first has closed or replaced what it hit.
 */
export function guardTaps() {
  let press: PointerEvent
  let dropped = false

  function isMisplaced(event: MouseEvent) {
    const isDoubleTap = last && event.timeStamp - last.press.timeStamp < 300 && isSamePlace(last, event)
    if ((isDoubleTap && isGone(last!.control)) || isForReplaced(event)) return true
    const control = controlAt(event)
    // Whoever goes back page by page taps the arrow where it stood.
    return isUnseen(event.target) && !(isBackArrow(control) && isBackArrow(last?.control))
  }

  function remember(control: Element) {
    last = handled = { press, control, words: wordsOf(control), page: control.closest('main') }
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
  // The whole touch: without its start, moving the finger would make a picker jump.
  for (const type of ['touchstart', 'touchmove', 'touchend'])
    document.addEventListener(type, filter, { capture: true, passive: true })
  for (const type of ['mousedown', 'click']) document.addEventListener(type, filter, true)
  document.addEventListener('keydown', hold)
}
