// The browser's history holds the open pages with what the user has left on them, in case the phone drops the app.
import { isPhone } from '../native'
import { storage } from '../storage'
import { parse } from './address'
import type { Page } from './page'
import { current, settings } from './stack'

interface EntryState {
  /** The id of the user who saw the page. */
  person?: string
  trusted?: boolean
  /** What the user has left on the page, while it is covered or the user is in another app. */
  contents?: string
  isDone?: boolean
}
/** Stored with each address in the browser's history. */
export interface HistoryState extends EntryState {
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
export const position = { depth: 0 }

export function writeHistory(
  { depth, address, person, trusted, isDone }: Page,
  method: 'pushState' | 'replaceState',
  contents?: string,
) {
  position.depth = depth
  entries.length = Math.min(entries.length, depth)
  // The user has tapped a link on the home page before the app ran.
  while (entries.length < depth) entries.push({ address: `#/${settings.home}`, state: {} })
  entries.push({ address, state: { person: person?.id, trusted, contents, isDone } })
  writeEntry(depth, method)
}
const isAway = () => document.visibilityState === 'hidden'
/** Keeps the page on top as it is, in case the phone drops it. */
export function keepPage(isCovered = isAway()) {
  const page = current()
  // The browser may be on its way to another entry.
  if (page?.depth === position.depth) writeHistory(page, 'replaceState', isCovered ? page.contents : undefined)
}

/**
 * Only there while the user is away: phones end the whole app then, and the browser's history with it. When the user has
 * closed the app, MainActivity.java and SceneDelegate.swift remove it.
 */
const leftPages = 'leftPages'
function keepPages() {
  keepPage()
  if (!isPhone) return
  if (isAway()) storage.set(leftPages, entries)
  else storage.remove(leftPages)
}
/** The page can still change while the user is away, for example when the answer to a request comes. */
export function keepWhileAway() {
  let timer: ReturnType<typeof setInterval>
  document.addEventListener('visibilitychange', () => {
    clearInterval(timer)
    keepPages()
    if (isAway()) timer = setInterval(keepPages, 1000)
  })
}
/** After that the app goes on as if the page had been reloaded. */
export async function restoreHistory() {
  const below: string[] = history.state?.below ?? []
  entries = below.map((address) => ({ address, state: {} }))
  if (isPhone) {
    entries = storage.get<typeof entries>(leftPages) || entries
    // Removed before the pages open: one that crashes must not come back at every start.
    storage.remove(leftPages)
    if (!history.state?.depth)
      for (const depth of entries.keys()) writeEntry(depth, depth ? 'pushState' : 'replaceState')
  }
  // Whoever has sent a form finds the page below it, not an empty form.
  const { depth, isDone }: Partial<HistoryState> = history.state ?? {}
  if (!depth || !isDone) return
  position.depth = depth
  await rewindHistory(1)
}

/** Where in the history this page was opened last; -1 if it isn't open. */
export const depthOf = (path: string) => entries.findLastIndex(({ address }) => parse(address).path === path)

let onRewound: (() => void) | undefined
/** Listens to the browser's own buttons, and to typed addresses. */
export const onMove = (follow: (state: HistoryState | null) => void) =>
  addEventListener('popstate', ({ state }) => (onRewound ? onRewound() : follow(state)))
/** Goes back; forward if `steps` is negative. */
export async function rewindHistory(steps: number) {
  if (!steps) return
  position.depth -= steps
  await new Promise<void>((resolve) => {
    onRewound = resolve
    // Browsers ignore steps beyond the entries they kept, and send no event.
    setTimeout(resolve, 300)
    history.go(-steps)
  })
  onRewound = undefined
}
