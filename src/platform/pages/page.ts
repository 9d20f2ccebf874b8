import { ref, shallowRef, type Component } from 'vue'
import { addressOf, type Query } from './address'
import { settled } from './turns'

/**
 * 'user': the arrow in the title bar, the phone's back key or the browser's button; 'page': the page called `back()`;
 * 'home': the house in the title bar, of this page or of one above.
 */
export type BackBy = 'user' | 'page' | 'home'
/** Returns false to keep the page open, and true when the user has agreed to leave it. */
export type BackHook = (by: BackBy) => boolean | void | Promise<boolean | void>

/** A signed-in user. The id may be known later. */
export interface Person {
  id?: string
}

/** A visitor who signs in, or a person who signs in again, is still the same user. */
export const hasUserChanged = (before?: Person, now?: Person) =>
  !!before && before !== now && !(before.id && before.id === now?.id)

export class Page<Taken = Query> {
  private static count = 0
  readonly id = Page.count++
  readonly path: PagePath
  /** Any field may be missing, because users can edit the address. */
  query: Partial<Taken>
  readonly component: Component
  /** From the page table. */
  title?: string
  /** Position in the browser's history. */
  depth: number
  readonly visible = ref(false)
  readonly scrollTop = ref(0)
  /** The scrolling element, once it is mounted. */
  layer: HTMLElement | null = null
  /** What a page above has handed back, until `onHandBack` takes it. */
  inbox = shallowRef<object>()
  /** That of the page which opened this one. After a reload, values wait here until the user returns to that page. */
  inboxBelow = shallowRef<object>()
  /** What the user had left here when the phone dropped the page, until `keep` takes it. */
  restored: Record<string, unknown> = {}
  /** Reads what `keep` has to find again after that. */
  readonly kept = new Map<string, () => unknown>()
  readonly backHooks = new Set<BackHook>()
  /** The forms that the user has changed here. */
  readonly unsaved = new Set<object>()
  /** Who saw the page last. */
  person?: Person
  /** A new number creates the component again. */
  readonly restarts = ref(0)
  /** True when the user is done here, and the page is about to close or to open another. */
  isDone = false
  /** True when the app itself opened the page, so that its query does not come from a link or a chat card. */
  trusted = false
  private readonly back: () => Promise<void>

  constructor(path: string, query: Partial<Taken>, component: Component, depth: number, back: () => Promise<void>) {
    this.path = path as PagePath
    this.query = query
    this.component = component
    this.depth = depth
    this.back = back
  }

  /** The query for texts that the page shows as facts. Empty when `trusted` is false. */
  get fromApp(): Partial<Taken> {
    return this.trusted ? this.query : {}
  }

  get address() {
    return addressOf(this.path, this.query)
  }

  /** What `keep` has to find again, as JSON. Never what stands in a field for a password or a code. */
  get contents() {
    if (this.isDone) return '{}'
    const fields = this.layer?.querySelectorAll<HTMLInputElement>(
      '[type=password], [autocomplete*=password], [autocomplete=one-time-code]',
    )
    const secrets = [...(fields ?? [])].map(({ value }) => value).filter(({ length }) => length > 3)
    const now = Object.fromEntries([...this.kept].map(([name, read]) => [name, read()]))
    return JSON.stringify({ ...this.restored, ...now }, (_, value) =>
      secrets.includes(value) ? undefined : value instanceof Set ? [...value] : value,
    )
  }

  /** Whether the user is still here. While the next page is loading, the answer waits for it. */
  stays = async () => {
    await settled()
    return this.visible.value
  }

  /** Changes the page after a delay, unless the user has left this one by then. */
  later = async (ms: number, change: () => unknown) => {
    this.isDone = true
    await new Promise((resolve) => setTimeout(resolve, ms))
    await settled()
    this.isDone = false
    if (this.visible.value) await change()
  }

  /** Goes back, unless the user has already left this page. */
  close = async () => {
    if (await this.stays()) await this.back()
  }

  /** Hands what the user chose or wrote to the page below, by name. That page takes it with `onHandBack`. */
  handBack = (values: object) => void (this.inboxBelow.value = values)

  scrollTo = (top: number) => this.layer?.scrollTo({ top })

  /** Another user gets a fresh page, without the texts and records that its address held for the last one. */
  showTo(person: Person | undefined, personalFields: string[]) {
    const before = this.person
    this.person = person
    if (!hasUserChanged(before, person)) return
    const isPersonal = ([name, value]: [string, string]) => personalFields.includes(name) || /^[[{]/.test(value)
    this.query = Object.fromEntries(
      Object.entries<string>(this.query as Query).filter((field) => !isPersonal(field)),
    ) as Partial<Taken>
    this.inbox = shallowRef()
    this.restored = {}
    this.kept.clear()
    this.scrollTop.value = 0
    this.restarts.value++
  }
}
