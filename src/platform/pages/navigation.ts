/**
 * Opens and closes pages, in step with the browser's history. Vue Router keeps one page at a time; here covered pages
 * keep their state, the same path can be open twice, and a page can refuse to close.
 */
import { markRaw } from 'vue'
import { dismissDialog, shownDialog } from '../dialogs'
import { isPhone, systemName } from '../native'
import { storage } from '../storage'
import { guardTaps } from '../taps'
import { addressOf, asAddress, parse, type SentTo } from './address'
import { Page, type BackBy } from './page'
import { configure, current, isTab, livingPages, load, settings, show, stack, type PageSettings } from './stack'
import { inTurn } from './turns'

interface EntryState {
  /** The id of the user who saw the page. */
  person?: string
  trusted?: boolean
  /** What the user has left on the page, while it is covered or the user is in another app. */
  contents?: string
}
/** Stored with each address in the browser's history. */
interface HistoryState extends EntryState {
  depth: number
  /** The addresses of the pages below. */
  below: string[]
}

/** The browser's history up to the page on top, by depth. */
let entries: { address: string; state: EntryState }[] = []

function writeEntry(depth: number, method: 'pushState' | 'replaceState') {
  const { address, state } = entries[depth]!
  const below = entries.slice(0, depth).map((entry) => entry.address)
  history[method]({ depth, below, ...state } satisfies HistoryState, '', address)
}

/** Position in the browser's history. Runs ahead of the stack while the page of a typed address is loading. */
let historyDepth = 0

function writeHistory(
  { depth, address, person, trusted }: Page,
  method: 'pushState' | 'replaceState',
  contents?: string,
) {
  historyDepth = depth
  entries.length = Math.min(entries.length, depth)
  // The user has tapped a link on the home page before the app ran.
  while (entries.length < depth) entries.push({ address: `#/${settings.home}`, state: {} })
  entries.push({ address, state: { person: person?.id, trusted, contents } })
  writeEntry(depth, method)
}
const isAway = () => document.visibilityState === 'hidden'
/** Keeps the page on top as it is, in case the phone drops it. */
function keepPage(isCovered = isAway()) {
  const page = current()
  // The browser may be on its way to another entry.
  if (page?.depth === historyDepth) writeHistory(page, 'replaceState', isCovered ? page.contents : undefined)
}

/** Android ends the whole app while another one is in front, and the browser's history with it. */
const mayEnd = isPhone && systemName === 'android'
/** Only there while the user is away. MainActivity.java removes it when the user has closed the app. */
const leftPages = 'leftPages'
function keepPages() {
  keepPage()
  if (!mayEnd) return
  if (isAway()) storage.set(leftPages, entries)
  else storage.remove(leftPages)
}
/** The page can still change while the user is away, for example when the answer to a request comes. */
function keepWhileAway() {
  let timer: ReturnType<typeof setInterval>
  document.addEventListener('visibilitychange', () => {
    clearInterval(timer)
    keepPages()
    if (isAway()) timer = setInterval(keepPages, 1000)
  })
}
/** After that the app goes on as if the page had been reloaded. */
function restoreHistory() {
  const below: string[] = history.state?.below ?? []
  entries = below.map((address) => ({ address, state: {} }))
  if (!mayEnd) return
  entries = storage.get<typeof entries>(leftPages) || entries
  // Removed before the pages open: one that crashes must not come back at every start.
  storage.remove(leftPages)
  if (!history.state?.depth) for (const depth of entries.keys()) writeEntry(depth, depth ? 'pushState' : 'replaceState')
}

let onRewound: (() => void) | undefined
/** Goes back; forward if `steps` is negative. */
async function rewindHistory(steps: number) {
  if (!steps) return
  historyDepth -= steps
  await new Promise<void>((resolve) => {
    onRewound = resolve
    // Browsers ignore steps beyond the entries they kept, and send no event.
    setTimeout(resolve, 300)
    history.go(-steps)
  })
  onRewound = undefined
}

/** `state` is that of a page which was open before. */
async function createPage(address: string, sent: object | undefined, depth: number, state?: HistoryState | null) {
  const { path, query } = parse(address, sent)
  const component = await load(path)
  if (!component) return
  const page = new Page(path, query, markRaw(component), depth, back)
  if (state?.person) page.person = { id: state.person }
  page.trusted = !!sent || !!state?.trusted
  if (state?.contents) page.restored = JSON.parse(state.contents)
  return page
}

const longestStack = 30
let beingOpened = ''

/** Returns false for tab pages and unknown paths, and when the page is already being opened. */
async function openAbove(to: string, sent: object | undefined, closed: 0 | 1): Promise<boolean> {
  const { path, query } = parse(to, sent)
  const address = addressOf(path, query)
  if (isTab(path) || address === beingOpened) return false
  beingOpened = address
  try {
    return await inTurn(async () => {
      const page = await createPage(to, sent, (current()?.depth ?? -1) + 1 - closed)
      if (!page) return false
      const pages = [...stack.value.slice(0, stack.value.length - closed), page]
      // The browser's back button creates the dropped page again from its address.
      if (pages.length > longestStack) pages.splice(1, 1)
      if (!closed) keepPage(true)
      show(pages)
      writeHistory(page, closed ? 'replaceState' : 'pushState')
      return true
    })
  } finally {
    if (beingOpened === address) beingOpened = ''
  }
}

export const open = <Path extends PagePath>(to: Path, ...[query]: SentTo<Path>) => openAbove(to, query, 0)
/** Opens a page in place of the current one. */
export const replace = <Path extends PagePath>(to: Path, ...[query]: SentTo<Path>) => openAbove(to, query, 1)

async function showAlone(page: Page, closeTabs: boolean) {
  await rewindHistory(historyDepth)
  page.depth = 0
  show([page], closeTabs)
  writeHistory(page, 'replaceState')
  return true
}

export const switchTab = (to: PagePath): Promise<boolean> =>
  inTurn(async () => {
    const { path } = parse(to)
    if (!isTab(path)) return false
    // At the start the browser may still know how the user has left the page.
    const state = !current() && parse(location.hash).path === path ? history.state : undefined
    const page = livingPages.value.find((page) => page.path === path) ?? (await createPage(path, undefined, 0, state))
    return !!page && showAlone(page, false)
  })

/** Closes all pages, tab pages too, and opens this one. */
export const relaunch = <Path extends PagePath>(to: Path, ...[query]: SentTo<Path>): Promise<boolean> =>
  inTurn(async () => {
    const page = await createPage(to, query, 0)
    return !!page && showAlone(page, true)
  })

const goHome = () => switchTab(settings.home)

/** Counts the user's steps with the browser's own buttons. */
let moves = 0
/** The page that the user may leave, while the next one is loading. */
let leaving: Page | undefined

/** Shows the page of a history entry: the open one, or a new one after a reload. */
async function showEntry(depth: number, address: string, state: HistoryState | null) {
  const move = moves
  const below = stack.value.filter((page) => page.depth < depth)
  const kept = state && stack.value.find((page) => page.depth === depth)
  const page = kept ?? (await createPage(address, undefined, depth, state))
  // The browser has gone on while the page was loading.
  if (move !== moves) return
  // Without a line, or at an unknown address.
  if (!page) return rewindHistory(depth - current()!.depth)
  if (!kept && isTab(page.path)) return void (await showAlone(page, true))
  const above = current()
  if (!kept && above?.depth === depth + 1) page.inbox = above.inboxBelow
  show([...below, page])
  writeHistory(page, 'replaceState')
}

/** Closes `count` pages from this one down, and all above it. Does nothing when the page is already closed. */
const close = (page: Page, count = 1) =>
  inTurn(async () => {
    const place = stack.value.indexOf(page)
    if (place < 0) return
    leaving = current()
    const depth = Math.max(0, page.depth - count)
    await rewindHistory(current()!.depth - depth)
    await showEntry(depth, location.hash, history.state)
    leaving = undefined
  })

/** Returns false if the page has to stay open, and true if the user has been asked. */
async function askToLeave(page: Page, by: BackBy) {
  let answer: boolean | void = undefined
  for (const hook of [...page.backHooks].reverse()) {
    answer = (await hook(by)) ?? answer
    if (answer === false) break
  }
  return answer
}
const mayLeave = async (page: Page, by: BackBy) => (await askToLeave(page, by)) !== false
/** The user's way back closes an open dialog first. */
const mayUserLeave = async (page: Page) => !dismissDialog() && (await mayLeave(page, 'user'))

/** Called by pages. From the first page it leads home. */
export async function back(count = 1): Promise<void> {
  const page = current()
  if (page && (await mayLeave(page, 'page'))) await (page.depth > 0 ? close(page, count) : goHome())
}

/** Goes back to the page with this path. Returns false when it isn't open. */
export async function backTo(path: PagePath): Promise<boolean> {
  const depth = entries.findLastIndex(({ address }) => parse(address).path === path)
  if (depth >= 0 && depth < current()!.depth) await back(current()!.depth - depth)
  return depth >= 0
}

async function leave(fromFirst: (page: Page) => unknown) {
  const page = current()
  if (page && (await mayUserLeave(page))) await (page.depth > 0 ? close(page) : fromFirst(page))
}

/** The arrow in the title bar. */
export const userBack = () => leave(goHome)

/** The phone's back key. On a tab page it leaves the app. */
export const backKey = (leaveApp: () => unknown) => leave(({ path }) => (isTab(path) ? leaveApp() : goHome()))

/** The house in the title bar. It closes all pages but those of the tabs, and one question is enough for them. */
export async function userHome() {
  if (dismissDialog()) return
  for (const page of stack.value.toReversed()) {
    const answer = isTab(page.path) ? undefined : await askToLeave(page, 'home')
    if (answer === false) return
    if (answer) break
  }
  await goHome()
}

/** For an address typed while the first page is loading. */
async function openAboveFirst(address: PagePath) {
  historyDepth++
  await rewindHistory(1)
  if (!(await open(address))) await switchTab(address)
}

/** After the browser's own buttons or a typed address. Of several quick moves only the last one shows its page. */
async function followBrowser(state: HistoryState | null) {
  const address = location.hash
  const top = current()
  if (!top) return state ? undefined : openAboveFirst(asAddress(address))
  const move = ++moves
  const depth = state?.depth ?? historyDepth + 1
  historyDepth = depth
  if (!state) history.replaceState({ depth }, '')
  if (state && depth === top.depth) return
  if (depth < top.depth && top !== leaving && (shownDialog.value || top.backHooks.size)) {
    // Restores the address before asking, because the answer may itself change the page.
    writeHistory(top, 'pushState')
    if (!(await mayUserLeave(top)) || current() !== top) return
    leaving = top
    await inTurn(() => rewindHistory(top.depth - depth))
  }
  // A dialog goes with the page it was opened on.
  dismissDialog()
  await inTurn(async () => {
    if (move === moves) await showEntry(depth, address, state)
  })
  leaving = undefined
}

/** Opens the page in the address, if there is one other than home. Returns whether it did. */
export async function startPages(settings: PageSettings): Promise<boolean> {
  configure(settings)
  guardTaps()
  addEventListener('popstate', ({ state }) => (onRewound ? onRewound() : void followBrowser(state)))
  keepWhileAway()
  restoreHistory()
  const { path } = parse(location.hash)
  if (!path || path === settings.home) return false
  return inTurn(async () => {
    const page = await createPage(location.hash, undefined, history.state?.depth ?? 0, history.state)
    if (!page) return false
    show([page])
    writeHistory(page, 'replaceState')
    return true
  })
}
