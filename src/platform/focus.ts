import { nextTick, watch, type WatchSource } from 'vue'

/** The link, button or row that the user has pressed last on a page. */
let pressed: HTMLElement | undefined

/** Guides screen readers and keyboards to what opens, and makes Enter and space press what only knows taps. */
export function guideFocus() {
  const remember = ({ target }: Event) => {
    pressed = (target as Element).closest<HTMLElement>('main :is(a, button, [tabindex="0"])') ?? pressed
    // The focus has scrolled a wheel to this value, and now the wheel turns to it.
    pressed?.closest('.van-picker-column')?.scrollTo(0, 0)
  }
  document.addEventListener('click', remember, true)

  // Pages and sheets run this animation when they open (styles/base.css).
  document.addEventListener('animationstart', ({ animationName, target }) => {
    const opened = target as HTMLElement
    if (animationName !== 'unseen' || !opened.matches('main, [role$=dialog]')) return
    if (opened.contains(document.activeElement)) return
    opened.focus({ preventScroll: true })
    // A wheel of years would start at its first one.
    opened.querySelector<HTMLElement>('.van-picker-column__item--selected')?.focus({ preventScroll: true })
  })

  // Vant's rows, ticks, tabs and wheels. Browsers do it for links and buttons.
  document.addEventListener('keydown', (event) => {
    const control = event.target as HTMLElement
    if (!['Enter', ' '].includes(event.key) || !control.matches('[role][tabindex="0"]:not([role=dialog])')) return
    event.preventDefault()
    if (!event.repeat) control.click()
  })
}

/** The focus returns to what has opened a page, sheet or dialog when that closes. */
export function returnFocus(isOpen: WatchSource<boolean>) {
  let opener: HTMLElement | undefined
  watch(isOpen, async (open) => {
    if (open) return void (opener = pressed)
    await nextTick()
    // Some sheets close because the user has tapped a text field.
    const typesOn = document.activeElement?.matches(':is(input, textarea):not([class*="-leave-active"] *)')
    // Measuring lays the page out: before, Safari doesn't focus what was hidden.
    if (!typesOn && opener?.offsetHeight) opener.focus({ preventScroll: true })
  })
}
