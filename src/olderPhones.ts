// Polyfills for phones of 2021; index.html loads them ahead of the app, and only where they are needed. They are our own
// because those of core-js are ten times the size; only the PDF viewer, which opens later, uses core-js.
// Pages may use what is listed in tsconfig.json under `lib`, or in scripts/browserTypes.ts.

/** Adds what is missing, unseen by `for … in`. */
function bring(place: object, parts: object) {
  for (const [name, part] of Object.entries(Object.getOwnPropertyDescriptors(parts)))
    if (!(name in place)) Object.defineProperty(place, name, { ...part, enumerable: false })
}

type List = unknown[]
const place = (list: ArrayLike<unknown>, n: number) => (Math.trunc(n) || 0) + (n < 0 ? list.length : 0)
const at = {
  at(this: List, n: number) {
    return this[place(this, n)]
  },
}
const lists = {
  ...at,
  findLast(this: List, fits: (value: unknown, i: number, list: List) => unknown) {
    return this[this.findLastIndex(fits)]
  },
  findLastIndex(this: List, fits: (value: unknown, i: number, list: List) => unknown) {
    let i = this.length - 1
    while (i >= 0 && !fits(this[i], i, this)) i--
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
    copy[place(this, n)] = value
    return copy
  },
}
bring(Array.prototype, lists)
bring(Object.getPrototypeOf(Int8Array.prototype), lists)
bring(Array.prototype, {
  toSpliced(this: List, ...change: [number, number]) {
    const copy = this.slice()
    copy.splice(...change)
    return copy
  },
})
bring(String.prototype, at)
bring(Object, { hasOwn: (record: object, name: string) => Object.prototype.hasOwnProperty.call(record, name) })

bring(Promise, {
  withResolvers() {
    const parts = {}
    const promise = new Promise((resolve, reject) => Object.assign(parts, { resolve, reject }))
    return { promise, ...parts }
  },
})

bring(AbortSignal, {
  timeout(ms: number) {
    const end = new AbortController()
    setTimeout(() => end.abort(), ms)
    return end.signal
  },
})
bring(AbortSignal.prototype, {
  throwIfAborted(this: AbortSignal) {
    if (this.aborted) throw new DOMException('aborted', 'AbortError')
  },
})
bring(Element.prototype, {
  checkVisibility(this: Element) {
    return this.getClientRects().length > 0
  },
})
bring(URLSearchParams.prototype, {
  get size() {
    return [...(this as unknown as URLSearchParams)].length
  },
})

// What is inert can at least not be tapped.
bring(HTMLElement.prototype, {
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

// They never ask again for a module that was lost on a weak line: its file is in the browser's store before it is asked for.
window.fetchFirst = async (file) => {
  const answer = await fetch(file)
  if (!answer.ok) throw new Error(`${file}: ${answer.status}`)
  return answer.blob()
}

// Nothing tells that a file chooser was closed without a choice, but whoever touches the page again has closed it.
const { click } = HTMLInputElement.prototype
HTMLInputElement.prototype.click = function () {
  click.call(this)
  if (this.type !== 'file') return
  const closed = () => this.files?.length || this.dispatchEvent(new Event('cancel'))
  addEventListener('pointerdown', closed, { capture: true, once: true })
}
