import { computed, proxyRefs, ref, shallowReactive, shallowRef, triggerRef } from 'vue'
import type { ApiResult, PageVO } from '@/api/types'
import { useRetries } from '@/composables/records/useRetries'
import { onSignIn } from '@/composables/signIn/onSignIn'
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
  /** What marks the last page: `pages` in the response, a page that is not full, or `total`. */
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

const byShortPage = ({ rows, asked }: Received<unknown>) => rows.length < asked.size
const ends = {
  // Others may follow a page that isn't full: services limit `size`, and leave out rows that they have counted.
  pages: (received: Received<unknown>) =>
    received.answer.pages ? received.asked.current >= received.answer.pages : byShortPage(received),
  short: byShortPage,
  total: ({ answer, rows }: Received<unknown>, all: number) => !rows.length || all >= (answer.total ?? 0),
}

/** The last request for a page of rows. */
interface PageRequest {
  /** The last change at the service when it was sent. After another one, the rows may be outdated. */
  after?: object
  state?: 'loading' | 'failed'
}

/**
 * Loads rows page by page. `pagedList` calls `see` for each page of rows on the screen, and for the next one. That loads it
 * if it is new, or if the app has changed something at the service since it was requested, so nobody has to reload a list
 * after a change. After a failure the old rows stay until the next change, a sign-in, `useRetries` or `more`.
 *
 * `reload` is for a changed query, such as a new filter: if it fails the old rows are removed, because they don't match
 * it. `refresh` is for what is new on top.
 */
export function usePagedList<T>(call: (page: PageQuery) => Promise<PageAnswer<T>>, settings: Settings = {}) {
  const { size = 10, end = 'pages', auto = true } = settings
  /** Separate pages, so that a new one doesn't redraw the others. */
  const pages = shallowRef<T[][]>([])
  const rows = computed(() => pages.value.flat())
  /** One for each page and, until the list has ended, one for the next. */
  const requests = shallowReactive<PageRequest[]>([])
  const total = ref(0)
  /** True during `reload`: the rows still belong to the previous query. */
  const outdated = ref(false)
  const loading = computed(() => requests.some(({ state }) => state === 'loading'))
  const failed = computed(() => requests.some(({ state }) => state === 'failed'))
  const ended = computed(() => requests.length === pages.value.length)
  /** False until the first response or error. */
  const hasResult = computed(() => failed.value || pages.value.length > 0)

  async function load(place: number) {
    const request: PageRequest = { after: lastChange.value, state: 'loading' }
    requests[place] = request
    const asked = { current: place + 1, size }
    const answer = await ask(() => call(asked))
    // Requested again meanwhile, or no longer in the list.
    if (requests[place] !== request) return
    if (outdated.value) pages.value = []
    outdated.value = false
    if (!isOK(answer)) return void (requests[place] = { ...request, state: 'failed' })

    const received: Received<T> = { answer: recordOf(answer.data) ?? {}, asked, rows: rowsOf(answer.data) }
    // Many rows were deleted: the list may end far above this page now.
    if (pages.value[place] && !received.rows.length) place = Math.min(place, received.answer.pages ?? place)
    const before = pages.value.slice(0, place)
    const isEnd = ends[end](received, before.flat().length + received.rows.length)
    requests.splice(place, isEnd ? Infinity : 1, { after: request.after })
    pages.value = [...before, received.rows, ...pages.value.slice(place + 1, requests.length)]
    if (!isEnd && requests.length === place + 1) requests.push({})
    total.value = received.answer.total ?? rows.value.length
  }

  function reload() {
    outdated.value = pages.value.length > 0
    requests.length = 0
    return load(0)
  }
  function refresh() {
    // New rows on top move the others, which are loaded again when the user sees them.
    requests.splice(0, Infinity, ...requests.map(() => ({})))
    return load(0)
  }
  /** Nothing has changed at the service since it was sent. */
  const isUpToDate = ({ after }: PageRequest) => after === lastChange.value
  async function see(place: number) {
    const request = requests[place]
    if (!request || isUpToDate(request)) return
    // After a failure nothing else is loaded until the next change, or until the user wants that.
    if (requests.some((other) => other.state === 'failed' && isUpToDate(other))) return
    // The first rows are awaited and shown, even if something has changed meanwhile, and loaded again after that.
    if (request.state === 'loading' && !pages.value[place]) return
    await load(place)
  }
  /** Loads the rows again when the user sees them, for changes that the app hasn't made itself. */
  function expire() {
    for (const request of requests) if (request.state !== 'loading') request.after = undefined
    // `pagedList` tells again what is on the screen.
    triggerRef(pages)
  }
  async function loadAgain() {
    const failures = requests.flatMap(({ state }, place) => (state === 'failed' ? [place] : []))
    if (failures.length) await Promise.all(failures.map(load))
    else expire()
  }
  /** Loads the next page, or retries what has failed. */
  const more = () => (failed.value ? loadAgain() : see(pages.value.length))

  const ask = useRetries(loadAgain, settings.onShow)
  onSignIn((wasVisitor) => (wasVisitor || failed.value) && loadAgain())
  if (auto) void reload()

  return proxyRefs({
    pages,
    rows,
    total,
    loading,
    outdated,
    failed,
    ended,
    hasResult,
    reload,
    refresh,
    see,
    expire,
    more,
  })
}

/** What components need to show a list. */
export type PagedList<T> = ReturnType<typeof usePagedList<T>>
