/**
 * The open pages, one above the other. There is no ready-made router here, for those know one page at a time: covered
 * pages live on with their rows, place and timers, a path may stand open twice, a page hands its choice to the one below
 * and may refuse to close.
 */
import { markRaw, ref, shallowRef, type Component, type Ref } from 'vue'
import { refuseDialog, shownDialog, toast } from '../dialogs'
import { guardTaps } from '../taps'
import { addressOf, asAddress, parse, type Address, type SentQuery } from './address'
import { isGone, Page, type BackBy, type Person } from './page'

export interface PageTable {
  /** What the browser's tab and history call the page; undefined: there is none at this path. */
  title(path: string): string | undefined
  load(path: string): Promise<Component>
}

export interface PageSettings {
  home: Address
  tabs: string[]
  /** Loaded after the first page, which must not wait for three hundred others. */
  table: () => Promise<PageTable>
  /** Pages that came with the app's first script. */
  ready: Record<string, Component>
  /** Who uses the app now; nobody is a visitor. */
  person: () => Person | undefined
  /** Fields of queries that hold what somebody wrote or chose. */
  personal: string[]
  /** Called when the person who used the app is gone: what pages hand to each other goes too. */
  forget: () => void
}

let settings: PageSettings
/** Kept, for even a loaded module is imported a frame later. */
let table: PageTable | undefined
/** Open pages from the root to the one on top. */
const stack = shallowRef<Page[]>([])
/** All living pages: the stack, and the tab pages that wait behind it. */
export const livingPages: Ref<Page[]> = shallowRef([])
export const current = () => stack.value.at(-1)
/** True while a page's code is on its way. */
export const opening = ref(false)

const isTab = (path: string) => settings.tabs.includes(path)

async function load(path: string): Promise<Component | undefined> {
  if (settings.ready[path]) return settings.ready[path]
  opening.value = true
  // Before the table has come, which alone knows the page's own file.
  window.fetchArea?.(path)
  try {
    table ??= await settings.table()
    return table.title(path) ? await table.load(path) : undefined
  } catch {
    toast('网络不通，页面没有打开')
  } finally {
    opening.value = false
  }
}

/** Who saw the last page. */
let user: Person | undefined

/** Makes `pages` the stack; what is left of the old one is closed, except tab pages. */
function show(pages: Page[], closeTabs = false) {
  const last = current()
  const top = pages.at(-1)!
  const before = user
  user = settings.person()
  if (isGone(before, user)) settings.forget()
  top.showTo(user, settings.personal)
  const waiting = livingPages.value.filter((page) => isTab(page.path) && !closeTabs && !pages.includes(page))
  stack.value = pages
  livingPages.value = [...waiting, ...pages]
  top.title ??= table?.title(top.path)
  document.title = top.title ?? document.title
  if (last) last.visible.value = false
  top.visible.value = true
}

// One page change at a time, in the order in which they were asked for.
let turn: Promise<unknown> = Promise.resolve()
const inTurn = <T>(job: () => Promise<T>): Promise<T> => {
  const done = turn.then(job)
  turn = done.catch(() => {})
  return done
}

/** Where the browser stands in its history: ahead of the stack while the page of a typed address is on its way. */
let reached = 0

let rewound: (() => void) | undefined
/** Browsers silently ignore a step beyond the entries they kept: after 300 ms the address is simply set. */
async function rewind(steps: number) {
  if (steps <= 0) return
  reached -= steps
  await new Promise<void>((resolve) => {
    rewound = resolve
    setTimeout(resolve, 300)
    history.go(-steps)
  })
  rewound = undefined
}

/** What the browser keeps beside an address: the page's place, and the id of who saw it. */
interface Entry {
  depth: number
  person?: string
}
function remember({ depth, address, person }: Page, how: 'pushState' | 'replaceState') {
  reached = depth
  history[how]({ depth, person: person?.id } satisfies Entry, '', address)
}

/** `seenBy`: whose entry of the browser's history it is. */
async function make(to: string, sent: SentQuery | undefined, depth: number, seenBy?: string) {
  const { path, query } = parse(to, sent)
  const component = await load(path)
  const page = component && new Page(path, query, markRaw(component), depth, back)
  if (page && seenBy) page.person = { id: seenBy }
  return page
}

const longestStack = 30
let beingOpened = ''

/** False when the table does not hold the page, it is a tab page, or it is on its way already. */
async function enter(to: Address, sent: SentQuery | undefined, replaced: number): Promise<boolean> {
  const { path, query } = parse(to, sent)
  const address = addressOf(path, query)
  if (isTab(path) || address === beingOpened) return false
  beingOpened = address
  try {
    return await inTurn(async () => {
      const page = await make(to, sent, (current()?.depth ?? -1) + 1 - replaced)
      if (!page) return false
      const pages = [...stack.value.slice(0, stack.value.length - replaced), page]
      // The browser's back button opens a page that was let go here again, by its address.
      if (pages.length > longestStack) pages.splice(1, 1)
      show(pages)
      remember(page, replaced ? 'replaceState' : 'pushState')
      return true
    })
  } finally {
    if (beingOpened === address) beingOpened = ''
  }
}

/** Opens a page above the current one. */
export const open = (to: Address, query?: SentQuery) => enter(to, query, 0)
/** Opens a page in the place of the current one. */
export const replace = (to: Address, query?: SentQuery) => enter(to, query, 1)

async function toRoot(root: Page, closeTabs: boolean) {
  await rewind(reached)
  root.depth = 0
  show([root], closeTabs)
  remember(root, 'replaceState')
  return true
}

export const switchTab = (to: Address): Promise<boolean> =>
  inTurn(async () => {
    const { path } = parse(to)
    if (!isTab(path)) return false
    const page = livingPages.value.find((page) => page.path === path) ?? (await make(path, undefined, 0))
    return !!page && toRoot(page, false)
  })

/** Closes everything, waiting tab pages too, and starts again at one page. */
export const relaunch = (to: Address, query?: SentQuery): Promise<boolean> =>
  inTurn(async () => {
    const page = await make(to, query, 0)
    return !!page && toRoot(page, true)
  })

async function mayLeave(page: Page, by: BackBy) {
  for (const hook of [...page.backHooks].reverse()) if ((await hook(by)) === false) return false
  return true
}

/** Shows the page of an entry of the browser's history: as it was left, or else made anew by its address. */
async function showEntry(depth: number, address: string, state: Entry | null) {
  const below = stack.value.filter((page) => page.depth < depth)
  const kept = state && stack.value.find((page) => page.depth === depth)
  const page = kept ?? (await make(address, undefined, depth, state?.person))
  if (!page) return remember(current()!, 'replaceState')
  if (!kept && isTab(page.path)) return void (await toRoot(page, true))
  show([...below, page])
  remember(page, 'replaceState')
}

const goHome = () => switchTab(settings.home)

/** Closes the page with what came above it, and as many in all as are counted. Asked twice, it is done once. */
const close = (page: Page, pages = 1) =>
  inTurn(async () => {
    const place = stack.value.indexOf(page)
    if (place < 0) return
    // After a reload only the browser's history knows the pages below.
    const depth = stack.value[place - pages]?.depth ?? Math.max(0, page.depth - pages)
    await rewind(current()!.depth - depth)
    await showEntry(depth, location.hash, history.state)
  })

/** The page's own way back; from the root it opens home. */
export async function back(pages = 1): Promise<void> {
  const page = current()
  if (page && (await mayLeave(page, 'page'))) await (page.depth > 0 ? close(page, pages) : goHome())
}

/** Back to the page with this path; false when it lies nowhere below. */
export async function backTo(path: Address): Promise<boolean> {
  const above = stack.value.toReversed().findIndex((page) => page.path === path)
  if (above > 0) await back(above)
  return above >= 0
}

async function leave(fromRoot: (root: Page) => unknown) {
  const page = current()
  if (page && (await mayGo(page))) await (page.depth > 0 ? close(page) : fromRoot(page))
}

/** The title bar's arrow. */
export const userBack = () => leave(goHome)

/** The title bar's house. A page may ask first, as on the way back. */
export async function userHome() {
  const page = current()
  if (page && (await mayGo(page))) await goHome()
}

/** The phone's back key; from a tab page it leaves the app. */
export const backKey = (leaveApp: () => unknown) => leave(({ path }) => (isTab(path) ? leaveApp() : goHome()))

/** Whether the user's back has to be answered first: by a dialog, or by the page itself. */
const asksFirst = (page: Page) => !!shownDialog.value || page.backHooks.size > 0
const mayGo = async (page: Page) => !refuseDialog() && (await mayLeave(page, 'user'))

/** An address that was typed while the first page is on its way opens above it. */
async function openNext(address: Address) {
  reached++
  await rewind(1)
  if (!(await open(address))) await switchTab(address)
}

let moves = 0
/**
 * The browser moved through its history by itself: the stack follows, or puts the address back. Of quick moves it
 * follows the last; the browser's back button finds what lies between.
 */
async function follow(state: Entry | null) {
  const address = location.hash
  const top = current()
  if (!top) return state ? undefined : openNext(asAddress(address))
  const move = ++moves
  const depth = state?.depth ?? reached + 1
  reached = depth
  if (!state) history.replaceState({ depth }, '')
  if (state && depth === top.depth) return
  if (depth < top.depth && asksFirst(top)) {
    // The address stands again before anybody is asked: the answer may change pages itself.
    remember(top, 'pushState')
    if (!(await mayGo(top)) || current() !== top) return
    await inTurn(() => rewind(top.depth - depth))
  }
  // A question goes with the page that it was asked on.
  refuseDialog()
  await inTurn(async () => {
    if (move !== moves) return
    await showEntry(depth, address, state)
  })
}

/** Sets the table and, when the address names a page other than home, opens it. */
export async function startPages(given: PageSettings): Promise<boolean> {
  settings = given
  guardTaps()
  addEventListener('popstate', ({ state }) => (rewound ? rewound() : void follow(state)))
  const { path } = parse(location.hash)
  if (!path || path === settings.home) return false
  return inTurn(async () => {
    const page = await make(location.hash, undefined, history.state?.depth ?? 0, history.state?.person)
    if (!page) return false
    show([page])
    remember(page, 'replaceState')
    return true
  })
}

/** The page under the current one, as far as it exposes anything: a picker hands its value to `callback`. */
export const below = <T extends object>() => stack.value.at(-2)?.exposed as Partial<T> | undefined
