import { computed, proxyRefs, ref, shallowRef } from 'vue'
import type { ApiResult, PageVO } from '@/api/types'
import { onSent } from '@/composables/records/onSent'
import { onSignIn } from '@/composables/signIn/onSignIn'
import { onShow } from '@/platform/pages'
import { isOK, lastSent, recordOf, rowsOf } from '@/utils/request'

export interface PageQuery {
  current: number
  size: number
}
/** Most paths answer a page of records, some a bare list. */
export type PageAnswer<T> = ApiResult<PageVO<T> | T[]> | undefined

interface Settings {
  /** Rows to a page. */
  size?: number
  /** How the end is known: the answer's `pages`, a page that is not full, either of them, or its `total`. */
  end?: keyof typeof ends
  /** False: the page itself asks for the first rows, with `reload`. */
  auto?: boolean
  /** Loads again each time the page comes back on top. */
  onShow?: boolean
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
 * Rows of the service, a page at a time. Page 1 replaces them, later pages append; an answer overtaken by a newer
 * question is dropped; a page that failed keeps the rows and is asked for again. `reload` puts a new question: should
 * it fail, rows that answered the old one do not stand as its answer. `refresh` puts the same one again.
 */
export function usePagedList<T>(call: (page: PageQuery) => Promise<PageAnswer<T>>, settings: Settings = {}) {
  const { size = 10, end = 'either', auto = true } = settings
  /** Kept page by page: appending one draws only that one. */
  const pages = shallowRef<T[][]>([])
  const total = ref(0)
  const loading = ref(false)
  /** While a new question is on its way the rows still answer the old one. */
  const outdated = ref(false)
  const failed = ref(false)
  const ended = ref(false)
  /** There is something to say: what the service answered, or that it did not. */
  const asked = computed(() => failed.value || pages.value.length > 0)
  /** How many questions have been answered. */
  const answered = ref(0)
  let latest = 0
  let next = 1
  /** What had been sent when the rows were asked for shows in them. */
  let seen = lastSent.value

  function ask(current: number) {
    seen = lastSent.value
    return call({ current, size }).catch(() => undefined)
  }

  async function load(current: number, anew = false) {
    const own = ++latest
    next = current
    loading.value = true
    outdated.value = anew
    failed.value = false
    const answer = await ask(current)
    if (own !== latest) return
    loading.value = false
    outdated.value = false
    if (!isOK(answer)) {
      if (anew) pages.value = []
      return void (failed.value = true)
    }
    take(pages.value.slice(0, current - 1), answer)
    next = current + 1
    if (anew) answered.value++
  }
  /** The last page tells whether there is more. */
  function take(before: T[][], answer: PageAnswer<T>) {
    const page: Partial<PageVO<T>> = recordOf(answer?.data) ?? {}
    const rows = rowsOf(answer?.data)
    pages.value = [...before, rows]
    const all = pages.value.reduce((sum, { length }) => sum + length, 0)
    total.value = page.total ?? all
    ended.value = ends[end]({ answer: page, asked: { current: pages.value.length, size }, rows: rows.length, all })
  }

  const reload = () => load(1, true)
  const refresh = () => load(1)
  /** The next page, or once more the one that failed. */
  const more = async () => {
    if (asked.value && !loading.value && (failed.value || !ended.value)) await load(next)
  }
  /** What is shown, once more; it keeps its place. False when the service did not tell all of it. */
  async function renew(): Promise<boolean> {
    const shown = pages.value
    const answers = await Promise.all(shown.map((_, i) => ask(i + 1)))
    if (!answers.length || !answers.every(isOK)) return false
    if (pages.value !== shown) return renew()
    take(
      answers.slice(0, -1).map((answer) => rowsOf(answer?.data)),
      answers.at(-1),
    )
    return true
  }
  /** After a step that is taken once, like a payment: a row whose state nobody knows does not stay to invite to it. */
  const renewPaid = async () => (await renew()) || reload()
  if (settings.onShow) onShow(refresh)
  else {
    if (auto) void reload()
    onSignIn((first) => (failed.value ? more() : first && renew()))
    onSent(() => seen === lastSent.value || renew())
  }

  return proxyRefs({
    pages,
    rows: computed(() => pages.value.flat()),
    total,
    loading,
    outdated,
    failed,
    ended,
    asked,
    answered,
    reload,
    refresh,
    renew,
    renewPaid,
    more,
    /** For rows that the service removed: those behind them moved up, so the last page, which is short now, comes again. */
    drop(isGone: (row: T) => boolean) {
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

/** A list as it is drawn. */
export type PagedList<T> = Omit<ReturnType<typeof usePagedList<T>>, 'drop'>
