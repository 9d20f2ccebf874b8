import { shallowRef, type Component, type Ref } from 'vue'
import { toast } from '../dialogs'
import { hasUserChanged, type Page, type Person } from './page'

export interface PageTable {
  /** The title in the browser's tab and history; undefined for an unknown path. */
  title(path: string): string | undefined
  load(path: string): Promise<Component>
}

export interface PageSettings {
  home: PagePath
  tabs: string[]
  /** Loaded after the first page, which should not wait for the paths of three hundred others. */
  table: () => Promise<PageTable>
  /** Pages in the app's first script. */
  ready: Map<string, Component>
  /** The signed-in user; undefined for a visitor. */
  person: () => Person | undefined
  /** Query fields that hold what a user wrote or chose. */
  personal: string[]
  /** Called when the user has changed, to clear what pages keep for each other. */
  forget: () => void
}

export let settings: PageSettings
export const configure = (given: PageSettings) => (settings = given)

/** Kept here because even a loaded module takes a frame to import. */
let table: PageTable | undefined

/** Open pages, the visible one last. */
export const stack = shallowRef<Page[]>([])
/** The stack, and the tab pages that wait behind it. */
export const livingPages: Ref<Page[]> = shallowRef([])
export const current = () => stack.value.at(-1)

export const isTab = (path: string) => settings.tabs.includes(path)

export async function load(path: string): Promise<Component | undefined> {
  if (settings.ready.has(path)) return settings.ready.get(path)
  // Starts the download before the table is there to import the page.
  window.fetchArea?.(path)
  try {
    table ??= await settings.table()
    return table.title(path) ? await table.load(path) : undefined
  } catch {
    toast('网络不通，页面没有打开')
  }
}

let lastPerson: Person | undefined

/** Replaces the stack. Pages that are no longer in it close, except tab pages. */
export function show(pages: Page[], closeTabs = false) {
  const covered = current()
  const top = pages.at(-1)!
  const person = settings.person()
  if (hasUserChanged(lastPerson, person)) settings.forget()
  lastPerson = person
  top.showTo(person, settings.personal)
  const below = pages.at(-2)
  if (below?.depth === top.depth - 1) top.inboxBelow = below.inbox
  const waiting = livingPages.value.filter((page) => isTab(page.path) && !closeTabs && !pages.includes(page))
  stack.value = pages
  livingPages.value = [...waiting, ...pages]
  top.title ??= table?.title(top.path)
  document.title = top.title ?? document.title
  if (covered) covered.visible.value = false
  top.visible.value = true
}
