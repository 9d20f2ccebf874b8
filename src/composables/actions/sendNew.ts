import type { Path } from '@/api/path'
import type { ApiResult, PageVO } from '@/api/types'
import { confirm } from '@/platform/dialogs'
import { current, type Page } from '@/platform/pages'
import { useSession } from '@/store/session'
import { unsettled } from '@/store/unsettled'
import { $http, NoData, outcomeOf, quietly, requireData, rowsOf, hideErrorToast } from '@/utils/request'

/** How to find out whether the service has saved a record: by looking for it in one of its lists. */
export interface Listing<Sent, Row> {
  /** Newest first. */
  rows: (sent: Sent) => Promise<Row[]>
  /**
   * Whether the row is the sent record: all that was sent has to be the same. If the list has rows of other users, check
   * the author, too. Default: `isSame`.
   */
  matches?: (row: Row, sent: Sent) => boolean | Promise<boolean>
  /** Identifies a row. Default: its `id`. */
  key?: (row: Row) => unknown
  /** The user can also change the rows elsewhere, so a matching row found later may not come from this request. */
  changesByHand?: boolean
  /** Records with different values are sent independently. By default all are attempts to send the same thing. */
  about?: (sent: Sent) => unknown
}
/** A request to create a record. It is stored until its answer is known. */
interface Attempt<Sent> {
  userId?: string
  /** The address of the page that sent it. */
  page?: string
  about?: unknown
  sent: Sent
  /** The keys of the rows before the request; undefined if they could not be loaded. */
  before?: unknown[]
  /** When the request was sent, or failed without a response. */
  lostAt: number
}

/** Compares the fields of a record with those of `wanted`, or only the named ones. */
export const hasFields = (record: object, wanted: object, names = Object.keys(wanted)) =>
  (names as (keyof object)[]).every((name) => String(record[name] ?? '') === String(wanted[name] ?? ''))

/** Whether all that was sent is the same in the row, as far as the row has it. */
export const isSame = (row: object, sent: object) =>
  Object.entries(sent).every(([name, value]) => value === undefined || !(name in row) || hasFields(row, sent, [name]))

export const newestRows = async <Row>(list: Path<PageVO<Row>>, query = {}) =>
  rowsOf(requireData(await $http.get(list, { current: 1, size: 20, ...query }, quietly)))

/** Resolves with undefined after a timeout, or if the service returns no rows. Rejects without a response. */
function answered<T>(rows: Promise<T>, timeout: number): Promise<T | undefined> {
  const timedOut = new Promise<undefined>((resolve) => setTimeout(resolve, timeout))
  const loaded = rows.catch((error) => {
    if (!(error instanceof NoData)) throw error
    return undefined
  })
  return Promise.race([loaded, timedOut])
}
/** A text, because it is stored. */
const keyOf = <Sent, Row>({ key }: Listing<Sent, Row>, row: Row) =>
  String(key ? key(row) : (row as { id?: unknown }).id)

/**
 * Looks for the row that an attempt created. Not to find it says nothing: it may still appear, or look otherwise than it was
 * sent.
 */
async function findResult<Sent extends object, Row extends object>(
  listing: Listing<Sent, Row>,
  { sent, before }: Attempt<Sent>,
) {
  const { rows, matches = isSame } = listing
  async function findNew() {
    const unknown = (await rows(sent)).filter((row) => !before?.includes(keyOf(listing, row)))
    const isSent = await Promise.all(unknown.map((row) => matches(row, sent)))
    return unknown.filter((_, i) => isSent[i])
  }
  const matching = await answered(findNew(), 10_000)
  return before && matching?.[0]
}

/** Returns false without asking if the user has left the `page`. */
const askToResend = async (page: Page | undefined, wasSaved = false) =>
  (await page?.stays()) !== false &&
  confirm({
    text: wasSaved ? '上一份已经提交成功。这份要另外再提交吗？' : '上一份可能已经提交成功。要再提交一次吗？',
    confirmText: '再提交',
    cancelText: '不用了',
  })

/** For records that are in no list of the service. */
export const unlisted = { rows: () => Promise.reject(new NoData()), matches: () => false }

/**
 * Sends new records without creating duplicates: `send(record, (record) => $http.post(…, record))`. If a request gets no
 * response, it looks for the record in a list of the service. A record `found` there counts as success. Otherwise the user
 * has to confirm before the record is sent again, even after leaving the page or closing the app.
 */
export function sendNew<Sent extends object, Row extends object = never>(listing: Listing<Sent, Row> = unlisted) {
  const openedAt = Date.now()
  const unanswered = unsettled<Attempt<Sent>>(
    'unanswered',
    ({ userId, page, about }) => JSON.stringify([userId, page, about]),
    // After a day, doing the same again is a new wish.
    ({ lostAt }) => Date.now() - lostAt > 86_400_000,
  )
  /** Remembers which rows exist already. */
  async function begin(sent: Sent, place: Pick<Attempt<Sent>, 'page' | 'about'>): Promise<Attempt<Sent>> {
    const before = (await answered(listing.rows(sent), 2000))?.map((row) => keyOf(listing, row))
    return { ...place, userId: useSession().userId, sent: JSON.parse(JSON.stringify(sent)), before, lostAt: Date.now() }
  }

  return async <T>(
    sent: Sent,
    post: (sent: Sent) => Promise<ApiResult<T> | undefined>,
  ): Promise<(ApiResult<T | null> & { found?: Row }) | undefined> => {
    const page = current()
    const place = { page: page?.address, about: listing.about?.(sent) }
    let earlier = unanswered.own().find(({ page, about }) => page === place.page && about === place.about)
    // On a later visit, the same can be meant as another one.
    const isFromThisVisit = !listing.changesByHand && (earlier?.lostAt ?? 0) >= openedAt
    const isRetry = isFromThisVisit && JSON.stringify(earlier?.sent) === JSON.stringify(sent)
    if (earlier) {
      const found = await findResult(listing, earlier)
      if (found) unanswered.remove(earlier)
      if (found && isRetry) return succeed(found)
      if (!(await askToResend(page, !!found && !listing.changesByHand))) return
      if (found) earlier = undefined
    }
    const attempt = (isRetry && earlier) || (await begin(sent, place))
    // Saved before the answer, too: the user may close the app while waiting for it.
    const remember = () => unanswered.save({ ...attempt, lostAt: Date.now() })
    remember()
    const { answer, error, isDone } = await outcomeOf(post(sent))
    if (isDone === undefined) remember()
    // What becomes of the earlier attempt is still unknown.
    else if (!isDone && earlier) unanswered.save(earlier)
    else unanswered.remove(attempt)
    // The service may refuse a retry because it has saved the first attempt.
    if (isDone === undefined || (isRetry && !isDone)) {
      const found = await findResult(listing, attempt).catch(() => undefined)
      if (found) {
        unanswered.remove(attempt)
        return succeed(found)
      }
    }
    if (error) throw error
    return answer
  }

  function succeed(found: Row) {
    hideErrorToast()
    return { code: 200, data: null, found }
  }
}
