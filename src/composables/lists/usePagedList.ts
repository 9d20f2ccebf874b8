import { computed, proxyRefs, ref, shallowRef } from 'vue'
import type { ApiResult, PageVO } from '@/api/types'
import { onDataChange } from '@/composables/records/onDataChange'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { isOK, lastChange, read, recordOf, rowsOf } from '@/utils/request'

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
}
interface Received {
  answer: Partial<PageVO<unknown>>
  asked: PageQuery
  rows: number
  all: number
}

const byPages = ({ answer, asked }: Received) => asked.current >= (answer.pages ?? 1)
const byShortPage = ({ rows, asked }: Received) => rows < asked.size
const ends = {
  pages: byPages,
  short: byShortPage,
  either: (received: Received) => byShortPage(received) || (received.answer.pages !== undefined && byPages(received)),
  total: ({ answer, all, rows }: Received) => !rows || all >= (answer.total ?? 0),
}

/**
 * Loads rows page by page. Page 1 replaces the rows, later pages are appended. Responses to outdated requests are
 * ignored. When a page fails the rows stay, and `more` tries it again.
 *
 * `reload` is for a changed query, such as a new filter: if it fails the old rows are removed, because they don't match
 * it. `refresh` starts the same query again, for what is new on top; `renew` keeps the user's place.
 */
export function usePagedList<T>(call: (page: PageQuery) => Promise<PageAnswer<T>>, settings: Settings = {}) {
  const { size = 10, end = 'either', auto = true } = settings
  /** Separate pages, so that a new one doesn't redraw the others. */
  const pages = shallowRef<T[][]>([])
  const total = ref(0)
  const loading = ref(false)
  /** True during `reload`: the rows still belong to the previous query. */
  const outdated = ref(false)
  const failed = ref(false)
  const ended = ref(false)
  /** False until the first response or error. */
  const hasResult = computed(() => failed.value || pages.value.length > 0)
  /** Counts successful calls of `reload`. */
  const reloads = ref(0)
  let latest = 0
  let next = 1
  /** The last change that the rows include. */
  let included = lastChange.value

  function request(current: number) {
    included = lastChange.value
    return read(() => call({ current, size })).catch(() => undefined)
  }

  async function load(current: number, isNewQuery = false) {
    const own = ++latest
    next = current
    loading.value = true
    outdated.value = isNewQuery
    failed.value = false
    const answer = await request(current)
    if (own !== latest) return
    loading.value = false
    outdated.value = false
    if (!isOK(answer)) {
      if (isNewQuery) pages.value = []
      return void (failed.value = true)
    }
    requests.length = current - 1
    show(current - 1, answer)
    next = current + 1
    if (isNewQuery) reloads.value++
  }
  /** Shows one page. Those after it are removed, unless they are passed as `later`. */
  function show(place: number, answer: PageAnswer<T>, later: T[][] = []) {
    const page: Partial<PageVO<T>> = recordOf(answer?.data) ?? {}
    const rows = rowsOf(answer?.data)
    pages.value = [...pages.value.slice(0, place), rows, ...later]
    const all = pages.value.reduce((sum, { length }) => sum + length, 0)
    total.value = page.total ?? all
    if (!later.length)
      ended.value = ends[end]({ answer: page, asked: { current: place + 1, size }, rows: rows.length, all })
  }

  const reload = () => load(1, true)
  const refresh = () => load(1)

  /** Pages that may be outdated, after a change on another page or a failed request. Each is loaded again when it is seen. */
  const stale = shallowRef(new Set<unknown>())
  const markStale = () => void (stale.value = new Set(pages.value))

  /** The latest request for each page that is shown. Its answer counts, whichever comes first. */
  const requests: symbol[] = []
  /** Returns false when the request fails: then the rows stay, and `more` tries again. */
  async function refreshPage(place: number) {
    const own = (requests[place] = Symbol())
    const answer = await request(place + 1)
    if (requests[place] !== own) return true
    if (isOK(answer)) show(place, answer, pages.value.slice(place + 1))
    else stale.value.add(pages.value[place])
    failed.value ||= !isOK(answer)
    return isOK(answer)
  }
  async function refreshStale(place: number) {
    if (!stale.value.delete(pages.value[place])) return
    failed.value = false
    await refreshPage(place)
  }
  /** Loads again what the list shows, after an action in a row. */
  async function renew() {
    stale.value.clear()
    failed.value = false
    const renewed = await Promise.all(pages.value.map((_, place) => refreshPage(place)))
    return renewed.length > 0 && !renewed.includes(false)
  }
  /** Removes the rows when that fails: an order that may be paid already must not offer to pay again. */
  async function renewAfterPayment() {
    if (!(await renew())) await reload()
  }
  /** Loads the next page, or retries what has failed. */
  async function more() {
    if (!hasResult.value || loading.value) return
    if (failed.value && stale.value.size) await renew()
    else if (failed.value || !ended.value) await load(next)
  }

  if (auto) void reload()
  onSignIn((wasVisitor) => (failed.value ? more() : wasVisitor && markStale()))
  onDataChange(() => {
    if (included !== lastChange.value) markStale()
    return failed.value && more()
  })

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
    renewAfterPayment,
    stale,
    refreshStale,
    more,
    /** Removes deleted rows. Later rows move up, so the last page, now incomplete, is loaded again by `more`. */
    drop(isGone: (row: T) => boolean) {
      requests.length = 0
      const before = pages.value.flat()
      const left = before.filter((row) => !isGone(row))
      total.value -= before.length - left.length
      const count = Math.ceil(left.length / size) || Number(ended.value)
      pages.value = Array.from({ length: count }, (_, i) => left.slice(i * size, (i + 1) * size))
      next = Math.floor(left.length / size) + 1
      if (loading.value || !count) void refresh()
    },
  })
}

/** What components need to show a list. */
export type PagedList<T> = Omit<ReturnType<typeof usePagedList<T>>, 'drop'>
