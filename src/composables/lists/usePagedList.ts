import { computed, proxyRefs, ref, shallowReactive, shallowRef, triggerRef, watch } from 'vue'
import type { ApiResult, PageVO } from '@/api/types'
import { useRetries } from '@/composables/records/useRetries'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { usePage } from '@/platform/pages'
import { isOK, lastChange, recordOf, rowsOf } from '@/utils/request'

export interface PageQuery {
  current: number
  size: number
}
/** Most endpoints return a page of records, some a plain list. */
export type PageAnswer<T> = ApiResult<PageVO<T> | T[]> | undefined

interface Settings {
  /** Rows per page. */
  size?: number
  /** What marks the last page: `pages` in the response, a page that is not full, either of them, or `total`. */
  end?: keyof typeof ends
  /** False: the first rows are loaded by calling `reload`. */
  auto?: boolean
  /** Loads again each time the page is shown, because others change the rows, too. */
  onShow?: boolean
}
interface Received<T> {
  answer: Partial<PageVO<T>>
  asked: PageQuery
  rows: T[]
}

const byPages = ({ answer, asked }: Received<unknown>) => asked.current >= (answer.pages ?? 1)
const byShortPage = ({ rows, asked }: Received<unknown>) => rows.length < asked.size
const ends = {
  pages: byPages,
  short: byShortPage,
  either: (received: Received<unknown>) =>
    byShortPage(received) || (received.answer.pages !== undefined && byPages(received)),
  total: ({ answer, rows }: Received<unknown>, all: number) => !rows.length || all >= (answer.total ?? 0),
}

/**
 * Loads rows page by page. Page 1 replaces the rows, later pages are appended. Responses to outdated requests are
 * ignored. When a page fails the rows stay, and `more` tries it again, as does `useRetries` after no response.
 *
 * After any change at the service, what the user sees of the list is loaded again in place; pages need not ask for that.
 * `reload` is for a changed query, such as a new filter: if it fails the old rows are removed, because they don't match
 * it. `refresh` starts the same query again, for what is new on top.
 */
export function usePagedList<T>(call: (page: PageQuery) => Promise<PageAnswer<T>>, settings: Settings = {}) {
  const { size = 10, end = 'either', auto = true } = settings
  const { visible } = usePage()
  /** Separate pages, so that a new one doesn't redraw the others. */
  const pages = shallowRef<T[][]>([])
  const total = ref(0)
  const loading = ref(false)
  /** True during `reload`: the rows still belong to the previous query. */
  const outdated = ref(false)
  /** Repeats the request that has failed. */
  const retry = shallowRef<() => unknown>()
  /** Pages of rows that could not be loaded again. */
  const unrenewed = shallowReactive(new WeakSet<T[]>())
  const failed = computed(() => !!retry.value || pages.value.some((rows) => unrenewed.has(rows)))
  const ended = ref(false)
  /** False until the first response or error. */
  const hasResult = computed(() => failed.value || pages.value.length > 0)
  /** Counts successful calls of `reload`. */
  const reloads = ref(0)
  let latest = 0
  /** The last change at the service before the failed request. */
  let failedAfter: object | undefined
  /** The last change at the service before each page of rows was requested, or requested again. */
  const requestedAfter = new WeakMap<T[], object | undefined>()

  /** Resolves with null when the service refuses, and with undefined without a response. */
  async function request(current: number): Promise<Received<T> | null | undefined> {
    const asked = { current, size }
    const change = lastChange.value
    const answer = await ask(() => call(asked))
    if (!isOK(answer)) return answer && null
    const rows = rowsOf(answer.data)
    requestedAfter.set(rows, change)
    return { answer: recordOf(answer.data) ?? {}, asked, rows }
  }
  /** Shows one page. Those after it are removed, unless they are passed as `later`. */
  function show(received: Received<T>, later: T[][] = []) {
    const { answer, asked, rows } = received
    pages.value = [...pages.value.slice(0, asked.current - 1), rows, ...later]
    const all = pages.value.reduce((sum, { length }) => sum + length, 0)
    total.value = answer.total ?? all
    if (!later.length) ended.value = ends[end](received, all)
  }

  async function load(current: number, isNewQuery = false) {
    const own = ++latest
    const change = lastChange.value
    loading.value = true
    outdated.value = isNewQuery
    retry.value = undefined
    const received = await request(current)
    if (own !== latest) return
    loading.value = false
    outdated.value = false
    if (received) show(received)
    else {
      retry.value = () => load(current)
      failedAfter = change
    }
    if (!isNewQuery) return
    if (received) reloads.value++
    else pages.value = []
  }
  const reload = () => load(1, true)
  const refresh = () => load(1)

  /** Loads a page of rows again, in place, if something has changed since it was requested. */
  async function renew(place: number) {
    const rows = pages.value[place]
    const change = lastChange.value
    if (!rows || outdated.value || !requestedAfter.has(rows) || requestedAfter.get(rows) === change) return
    requestedAfter.set(rows, change)
    unrenewed.delete(rows)
    const received = await request(place + 1)
    // Replaced meanwhile, or requested again after another change.
    if (pages.value[place] !== rows || requestedAfter.get(rows) !== change) return
    if (!received) {
      unrenewed.add(rows)
      // Without a response, they are requested again the next time that the user sees them.
      if (received === undefined) requestedAfter.set(rows, undefined)
    } else if (received.rows.length) show(received, pages.value.slice(place + 1))
    else {
      // Rows were deleted, and the list ends before this page now.
      received.asked.current = Math.min(place, received.answer.pages ?? place) + 1
      show(received)
    }
  }
  /** Loads the rows again when the user sees them, for changes that the app hasn't made itself. */
  function expire() {
    for (const rows of pages.value) {
      requestedAfter.set(rows, undefined)
      unrenewed.delete(rows)
    }
    triggerRef(pages)
  }
  const loadAgain = () => (retry.value ?? expire)()
  const ask = useRetries(loadAgain, settings.onShow)
  /** Loads the next page, or retries what has failed. */
  async function more() {
    if (!hasResult.value || loading.value) return
    if (failed.value) await loadAgain()
    else if (!ended.value) await load(pages.value.length + 1)
  }

  if (auto) void reload()
  onSignIn((wasVisitor) => (wasVisitor || failed.value) && loadAgain())
  // What the service has refused may be allowed after a change. A covered list waits until the user sees it.
  watch([lastChange, visible], () => visible.value && failedAfter !== lastChange.value && retry.value?.())

  return proxyRefs({
    pages,
    rows: computed(() => pages.value.flat()),
    total,
    loading,
    outdated,
    failed,
    ended,
    hasResult,
    reloads,
    reload,
    refresh,
    renew,
    expire,
    more,
  })
}

/** What components need to show a list. */
export type PagedList<T> = ReturnType<typeof usePagedList<T>>
