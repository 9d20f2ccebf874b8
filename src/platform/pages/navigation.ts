/**
 * Opens and closes pages, in step with the browser's history. Vue Router keeps one page at a time; here covered pages
 * keep their state, the same path can be open twice, and a page can refuse to close.
 */
import { markRaw } from 'vue'
import { dismissDialog, shownDialog } from '../dialogs'
import { guideFocus } from '../focus'
import { guardTaps } from '../taps'
import { addressOf, asAddress, parse, type SentTo } from './address'
import {
  depthOf,
  keepPage,
  keepWhileAway,
  onMove,
  position,
  restoreHistory,
  rewindHistory,
  writeHistory,
  type HistoryState,
} from './browserHistory'
import { Page, type BackBy } from './page'
import { configure, current, isTab, livingPages, load, settings, show, stack, type PageSettings } from './stack'
import { inTurn } from './turns'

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
  await rewindHistory(position.depth)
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
  const depth = depthOf(path)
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
  position.depth++
  await rewindHistory(1)
  if (!(await open(address))) await switchTab(address)
}

/** After the browser's own buttons or a typed address. Of several quick moves only the last one shows its page. */
async function followBrowser(state: HistoryState | null) {
  const address = location.hash
  const top = current()
  if (!top) return state ? undefined : openAboveFirst(asAddress(address))
  const move = ++moves
  const depth = state?.depth ?? position.depth + 1
  position.depth = depth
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
  guideFocus()
  onMove((state) => void followBrowser(state))
  keepWhileAway()
  await restoreHistory()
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
