import { ref, type Component } from 'vue'
import { addressOf, type Query } from './address'

/** 'user': the arrow in the title bar, the phone's back key, the browser's button; 'page': the page's own `back()`. */
export type BackBy = 'user' | 'page'
export type BackHook = (by: BackBy) => boolean | void | Promise<boolean | void>

/** Somebody who signed in. The id may come later. */
export interface Person {
  id?: string
}

/** Whoever signs in after a visitor, or once more, goes on. */
export const isGone = (before?: Person, now?: Person) =>
  !!before && before !== now && !(before.id && before.id === now?.id)

export class Page<Taken = Query> {
  private static count = 0
  readonly id = Page.count++
  readonly path: PagePath
  /** Anybody can type an address, so that anything may be missing. */
  query: Partial<Taken>
  readonly component: Component
  /** As the page table has it. */
  title?: string
  /** Its place in the browser's history. */
  depth: number
  readonly visible = ref(false)
  readonly scrollTop = ref(0)
  /** The scrolling element, once it is drawn. */
  layer: HTMLElement | null = null
  /** What the component exposes: `callback`, `refresh`. */
  exposed: unknown
  readonly backHooks = new Set<BackHook>()
  /** Who saw the page last. */
  person?: Person
  readonly restarts = ref(0)
  /** While `later` waits: the page is done with. */
  changing = false
  /** The app's own code chose the query. What came with an address, a link's or a card's, is anybody's word. */
  trusted = false
  private readonly back: () => Promise<void>

  constructor(path: string, query: Partial<Taken>, component: Component, depth: number, back: () => Promise<void>) {
    this.path = path as PagePath
    this.query = query
    this.component = component
    this.depth = depth
    this.back = back
  }

  get address() {
    return addressOf(this.path, this.query)
  }

  /** A page change after a pause: only while this page is still the one on top. Resolves when it is done with. */
  later = async (ms: number, change: () => unknown) => {
    this.changing = true
    await new Promise((resolve) => setTimeout(resolve, ms))
    this.changing = false
    if (this.visible.value) await change()
  }

  /** Back from here once something was sent; who has left this page meanwhile stays where they are. */
  close = async () => {
    if (this.visible.value) await this.back()
  }

  scrollTo = (top: number) => this.layer?.scrollTo({ top })

  /**
   * Whoever signs in finds the pages as they were, unless somebody else saw them: what one person had before them, and
   * the texts and records in its address, are not for the next.
   */
  showTo(person: Person | undefined, personal: string[]) {
    const before = this.person
    this.person = person
    if (!isGone(before, person)) return
    const isPersonal = ([name, value]: [string, string]) => personal.includes(name) || /^[[{]/.test(value)
    this.query = Object.fromEntries(
      Object.entries<string>(this.query as Query).filter((field) => !isPersonal(field)),
    ) as Partial<Taken>
    this.scrollTop.value = 0
    this.restarts.value++
  }
}
