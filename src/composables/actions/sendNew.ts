import type { Path } from '@/api/path'
import type { ApiResult, PageVO } from '@/api/types'
import { confirm } from '@/platform/dialogs'
import { current, type Page } from '@/platform/pages'
import { $http, isOK, NoData, outcomeOf, quietly, requireData, rowsOf, unsayError } from '@/utils/request'

/** How to find what was sent among what the service has. */
export interface Listing<Sent, Row> {
  /** The newest first. */
  rows: (sent: Sent) => Promise<Row[]>
  /** Whether the row is what was sent. In lists that hold other people's, too, it has to be the user's own. */
  is: (row: Row, sent: Sent) => boolean
  /** Tells rows apart, as their id does. */
  key?: (row: Row) => unknown
  /** The user changes rows by hand, too: only at once do they tell what came of an attempt. */
  changesByHand?: boolean
  /** What it is for: an attempt for something else is none of its business. A form is for one thing, however it changes. */
  about?: (sent: Sent) => unknown
}
/** Something that was sent, or is about to be. It can be stored. */
export interface Attempt<Sent> {
  sent: Sent
  /** The keys of the rows before it was sent; missing where the service did not tell. */
  before?: unknown[]
  /** When its answer turned out to be missing. */
  lostAt?: number
}

/** A gateway gives up before the service does: what is not there yet may still come within this time. */
const timeToArrive = 60_000
export const mayStillArrive = (lostAt = -Infinity) => Date.now() - lostAt < timeToArrive

/** Compares the fields of a record with those of `wanted`, or only the named ones. */
export const hasFields = (record: object, wanted: object, names = Object.keys(wanted)) =>
  (names as (keyof object)[]).every((name) => String(record[name] ?? '') === String(wanted[name] ?? ''))

export const newestRows = async <Row>(list: Path<PageVO<Row>>, query = {}) =>
  rowsOf(requireData(await $http.get(list, { current: 1, size: 20, ...query }, quietly)))

/** Nothing where the service does not tell, or not in time. */
function look<Sent, Row>({ rows }: Listing<Sent, Row>, sent: Sent, patience: number): Promise<Row[] | undefined> {
  const tooLong = new Promise<undefined>((pass) => setTimeout(pass, patience))
  const told = rows(sent).catch((error) => {
    if (!(error instanceof NoData)) throw error
    return undefined
  })
  return Promise.race([told, tooLong])
}
const keyOf = <Sent, Row>({ key }: Listing<Sent, Row>, row: Row) => (key ? key(row) : (row as { id?: unknown }).id)

/** Before something is sent: rows like it may be there already. */
export async function beginAttempt<Sent, Row>(listing: Listing<Sent, Row>, sent: Sent): Promise<Attempt<Sent>> {
  const before = (await look(listing, sent, 2000))?.map((row) => keyOf(listing, row))
  return { sent: JSON.parse(JSON.stringify(sent)), before }
}

/** The row that an attempt made. Without one it `isOpen` as long as nobody can know whether there will be one. */
export async function findResult<Sent, Row>(listing: Listing<Sent, Row>, { sent, before, lostAt }: Attempt<Sent>) {
  const alike = (await look(listing, sent, 10_000))?.filter((row) => listing.is(row, sent))
  const found = before && alike?.find((row) => !before.includes(keyOf(listing, row)))
  return { found, isOpen: !alike || (!before && alike.length > 0) || mayStillArrive(lostAt) }
}

/** Who has left the `page` on which they sent it is not asked: nothing goes. */
export const askToResend = async (page: Page | undefined, arrived = false) =>
  current() === page &&
  confirm({
    text: arrived
      ? '刚才那份已经提交成功。改过的这份要另外再提交吗？'
      : '刚才那份没有回音，可能已经提交成功。要再提交一次吗？',
    confirmText: '再提交',
    cancelText: '不用了',
  })

/** For what the service lists nowhere. */
export const unlisted = { rows: () => Promise.reject(new NoData()), is: () => false }

/**
 * For what would be there twice if it were sent twice: `send(record, (record) => $http.post(…, record))`. When no answer
 * comes the service is asked what it has: the row that was made counts as the answer, and is `found`. As long as it may
 * still come, the person is asked before the record goes again.
 */
export function sendNew<Sent extends object, Row = never>(listing: Listing<Sent, Row> = unlisted) {
  const unanswered = new Map<unknown, Attempt<Sent>>()

  return async <T>(
    sent: Sent,
    post: (sent: Sent) => Promise<ApiResult<T> | undefined>,
  ): Promise<(ApiResult<T | null> & { found?: Row }) | undefined> => {
    const about = listing.about?.(sent)
    function succeed(found: Row) {
      unanswered.delete(about)
      unsayError()
      return { code: 200, data: null, found }
    }

    const page = current()
    const earlier = unanswered.get(about)
    const isAgain = !listing.changesByHand && JSON.stringify(earlier?.sent) === JSON.stringify(sent)
    if (earlier) {
      const { found, isOpen } = await findResult(listing, earlier)
      if (found && isAgain) return succeed(found)
      if ((found || isOpen) && !(await askToResend(page, !!found && !listing.changesByHand))) return
    }
    const attempt = (isAgain && earlier) || (await beginAttempt(listing, sent))
    const { answer, error, isUnheard } = await outcomeOf(post(sent))
    if (isUnheard) unanswered.set(about, { ...attempt, lostAt: Date.now() })
    else unanswered.delete(about)
    // One that went again may be refused because the first is there.
    if (isUnheard || (isAgain && !isOK(answer))) {
      const { found } = await findResult(listing, attempt).catch(() => ({ found: undefined }))
      if (found) return succeed(found)
    }
    if (error) throw error
    return answer
  }
}
