import type { Path } from '@/api/path'
import type { ApiResult, PageVO } from '@/api/types'
import { confirm } from '@/platform/dialogs'
import { current, type Page } from '@/platform/pages'
import { $http, isOK, NoData, outcomeOf, quietly, requireData, rowsOf, hideErrorToast } from '@/utils/request'

/** How to find out whether the service has saved a record: by looking for it in one of its lists. */
export interface Listing<Sent, Row> {
  /** Newest first. */
  rows: (sent: Sent) => Promise<Row[]>
  /** Whether the row is the sent record. If the list has rows of other users, check the author, too. */
  matches: (row: Row, sent: Sent) => boolean
  /** Identifies a row. Default: its `id`. */
  key?: (row: Row) => unknown
  /** The user can also change the rows elsewhere, so a matching row found later may not come from this request. */
  changesByHand?: boolean
  /** Records with different values are sent independently. By default all are attempts to send the same thing. */
  about?: (sent: Sent) => unknown
}
/** A request to create a record. It can be stored as JSON. */
export interface Attempt<Sent> {
  sent: Sent
  /** The keys of the rows before the request; undefined if they could not be loaded. */
  before?: unknown[]
  /** When the request failed without a response. */
  lostAt?: number
}

/** After a gateway timeout, the service may still save the record within this time. */
const timeToArrive = 60_000
export const mayStillArrive = (lostAt = -Infinity) => Date.now() - lostAt < timeToArrive

/** Compares the fields of a record with those of `wanted`, or only the named ones. */
export const hasFields = (record: object, wanted: object, names = Object.keys(wanted)) =>
  (names as (keyof object)[]).every((name) => String(record[name] ?? '') === String(wanted[name] ?? ''))

export const newestRows = async <Row>(list: Path<PageVO<Row>>, query = {}) =>
  rowsOf(requireData(await $http.get(list, { current: 1, size: 20, ...query }, quietly)))

/** Resolves with undefined after a timeout, or if the service returns no rows. Rejects without a response. */
function loadRows<Sent, Row>({ rows }: Listing<Sent, Row>, sent: Sent, timeout: number): Promise<Row[] | undefined> {
  const timedOut = new Promise<undefined>((resolve) => setTimeout(resolve, timeout))
  const loaded = rows(sent).catch((error) => {
    if (!(error instanceof NoData)) throw error
    return undefined
  })
  return Promise.race([loaded, timedOut])
}
const keyOf = <Sent, Row>({ key }: Listing<Sent, Row>, row: Row) => (key ? key(row) : (row as { id?: unknown }).id)

/** Call it before sending, to remember which rows exist already. */
export async function beginAttempt<Sent, Row>(listing: Listing<Sent, Row>, sent: Sent): Promise<Attempt<Sent>> {
  const before = (await loadRows(listing, sent, 2000))?.map((row) => keyOf(listing, row))
  return { sent: JSON.parse(JSON.stringify(sent)), before }
}

/** Looks for the row that an attempt created. `isUncertain`: it was not found, but may exist or still appear. */
export async function findResult<Sent, Row>(listing: Listing<Sent, Row>, { sent, before, lostAt }: Attempt<Sent>) {
  const matching = (await loadRows(listing, sent, 10_000))?.filter((row) => listing.matches(row, sent))
  const found = before && matching?.find((row) => !before.includes(keyOf(listing, row)))
  return { found, isUncertain: !matching || (!before && matching.length > 0) || mayStillArrive(lostAt) }
}

/** Returns false without asking if the user has left the `page`. */
export const askToResend = async (page: Page | undefined, wasSaved = false) =>
  current() === page &&
  confirm({
    text: wasSaved
      ? '刚才那份已经提交成功。改过的这份要另外再提交吗？'
      : '刚才那份没有回音，可能已经提交成功。要再提交一次吗？',
    confirmText: '再提交',
    cancelText: '不用了',
  })

/** For records that are in no list of the service. */
export const unlisted = { rows: () => Promise.reject(new NoData()), matches: () => false }

/**
 * Sends new records without creating duplicates: `send(record, (record) => $http.post(…, record))`. If a request gets no
 * response, it looks for the record in a list of the service. A record `found` there counts as success. If that remains
 * uncertain, the user has to confirm before the record is sent again.
 */
export function sendNew<Sent extends object, Row = never>(listing: Listing<Sent, Row> = unlisted) {
  const uncertain = new Map<unknown, Attempt<Sent>>()

  return async <T>(
    sent: Sent,
    post: (sent: Sent) => Promise<ApiResult<T> | undefined>,
  ): Promise<(ApiResult<T | null> & { found?: Row }) | undefined> => {
    const about = listing.about?.(sent)
    function succeed(found: Row) {
      uncertain.delete(about)
      hideErrorToast()
      return { code: 200, data: null, found }
    }

    const page = current()
    const earlier = uncertain.get(about)
    const isRetry = !listing.changesByHand && JSON.stringify(earlier?.sent) === JSON.stringify(sent)
    if (earlier) {
      const { found, isUncertain } = await findResult(listing, earlier)
      if (found && isRetry) return succeed(found)
      if ((found || isUncertain) && !(await askToResend(page, !!found && !listing.changesByHand))) return
    }
    const attempt = (isRetry && earlier) || (await beginAttempt(listing, sent))
    const { answer, error, isUncertain } = await outcomeOf(post(sent))
    if (isUncertain) uncertain.set(about, { ...attempt, lostAt: Date.now() })
    else uncertain.delete(about)
    // The service may refuse a retry because it has saved the first attempt.
    if (isUncertain || (isRetry && !isOK(answer))) {
      const { found } = await findResult(listing, attempt).catch(() => ({ found: undefined }))
      if (found) return succeed(found)
    }
    if (error) throw error
    return answer
  }
}
