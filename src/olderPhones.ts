// Polyfills for phones of 2021; index.html loads them ahead of the app, and only where they are needed. They are our own
// because those of core-js are ten times the size; only the PDF viewer, which opens later, uses core-js.
// Pages may use what is listed in tsconfig.json under `lib`, or in scripts/browserTypes.ts.

/** Adds missing properties. They are not enumerable, so `for … in` skips them. */
function polyfill(target: object, properties: object) {
  for (const [name, property] of Object.entries(Object.getOwnPropertyDescriptors(properties)))
    if (!(name in target)) Object.defineProperty(target, name, { ...property, enumerable: false })
}

type List = unknown[]
const indexOf = (list: ArrayLike<unknown>, n: number) => (Math.trunc(n) || 0) + (n < 0 ? list.length : 0)
const at = {
  at(this: List, n: number) {
    return this[indexOf(this, n)]
  },
}
const arrayMethods = {
  ...at,
  findLast(this: List, matches: (value: unknown, i: number, list: List) => unknown) {
    return this[this.findLastIndex(matches)]
  },
  findLastIndex(this: List, matches: (value: unknown, i: number, list: List) => unknown) {
    let i = this.length - 1
    while (i >= 0 && !matches(this[i], i, this)) i--
    return i
  },
  toReversed(this: List) {
    return this.slice().reverse()
  },
  toSorted(this: List, compare?: (a: unknown, b: unknown) => number) {
    return this.slice().sort(compare)
  },
  with(this: List, n: number, value: unknown) {
    const copy = this.slice()
    copy[indexOf(this, n)] = value
    return copy
  },
}
polyfill(Array.prototype, arrayMethods)
polyfill(Object.getPrototypeOf(Int8Array.prototype), arrayMethods)
polyfill(Array.prototype, {
  toSpliced(this: List, ...change: [number, number]) {
    const copy = this.slice()
    copy.splice(...change)
    return copy
  },
})
polyfill(String.prototype, at)
polyfill(Object, { hasOwn: (record: object, name: string) => Object.prototype.hasOwnProperty.call(record, name) })

polyfill(Promise, {
  withResolvers() {
    const functions = {}
    const promise = new Promise((resolve, reject) => Object.assign(functions, { resolve, reject }))
    return { promise, ...functions }
  },
})

polyfill(AbortSignal, {
  timeout(ms: number) {
    const controller = new AbortController()
    setTimeout(() => controller.abort(), ms)
    return controller.signal
  },
})
polyfill(AbortSignal.prototype, {
  throwIfAborted(this: AbortSignal) {
    if (this.aborted) throw new DOMException('aborted', 'AbortError')
  },
})
polyfill(Element.prototype, {
  checkVisibility(this: Element) {
    return this.getClientRects().length > 0
  },
})
polyfill(URLSearchParams.prototype, {
  get size() {
    return [...(this as unknown as URLSearchParams)].length
  },
})

// Inert elements can still get the focus, but no taps.
polyfill(HTMLElement.prototype, {
  get inert() {
    return (this as unknown as HTMLElement).hasAttribute('inert')
  },
  set inert(on) {
    ;(this as unknown as HTMLElement).toggleAttribute('inert', on)
  },
})
document.head.insertAdjacentHTML(
  'beforeend',
  `<style>
    [inert] { pointer-events: none }
    @supports not (overflow-wrap: anywhere) { body { word-break: break-word } }
  </style>`,
)

// Older browsers don't retry a failed import. The app therefore loads scripts into the cache before it imports them.
window.fetchFirst = async (file) => {
  const response = await fetch(file)
  if (!response.ok) throw new Error(`${file}: ${response.status}`)
  return response.blob()
}

// File inputs have no `cancel` event there. But a touch on the page means that the file chooser is closed. What the user has
// chosen may still be on its way: iPhones first convert a video, or load it from iCloud.
const { click } = HTMLInputElement.prototype
HTMLInputElement.prototype.click = function () {
  click.call(this)
  if (this.type !== 'file') return
  const closed = () => setTimeout(() => this.files?.length || this.dispatchEvent(new Event('cancel')), 300_000)
  addEventListener('pointerdown', closed, { capture: true, once: true })
}
