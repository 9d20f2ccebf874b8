import type { Path } from '@/api/path'
import type { ApiResult, PageVO } from '@/api/types'
import { alert, confirm } from '@/platform/dialogs'
import { rowsOf } from '@/utils/received'
import { $http, isOK, isRefusal, quietly, RequestError, unsayError } from '@/utils/request'

/** Things that would be there twice if they went twice. */
export interface Kind<Sent, Row> {
  /** What the service has of this kind, the newest first. */
  rows: (sent: Sent) => Promise<Row[]>
  /** Whether a row holds what was sent, as far as the service tells it back. */
  is: (row: Row, sent: Sent) => boolean
  /** What tells a row from the others: its id. Of a single record that is taken further: how far it is. */
  key?: (row: Row) => unknown
}
/** What went without an answer, or is about to go; plain, so that it can be stored. */
export interface Try<Sent> {
  sent: Sent
  /** What was there before the first try; nothing where the service does not tell. */
  before?: unknown[]
}
/** What the service lists nowhere: whoever sends it again is asked first. */
const unlisted = { rows: async () => known<never[]>(undefined), is: () => false }
type Sending<T, Row> = ApiResult<T | null> & { found?: Row }

/** The service does not say what it holds. */
class Untold extends Error {}

/** What the service holds, for `rows`. */
export function known<T>(answer: ApiResult<T> | undefined): T {
  if (isOK(answer)) return answer.data
  // The person is asked to sign in: until then nothing goes, and what was lost stays so.
  if (Number(answer?.code) === 401) throw new RequestError('signed out')
  throw new Untold('nobody knows whether it arrived')
}

/** Whether a record holds these fields; one that was left empty may have come back in any form of nothing. */
export const holds = (record: object, fields: object) =>
  Object.entries(fields).every(([field, value]) => String(record[field as keyof object] ?? '') === String(value ?? ''))

/** The newest rows of a list, for `rows`. */
export const newest = async <Row>(list: Path<PageVO<Row>>, query = {}) =>
  rowsOf(known(await $http.get(list, { current: 1, size: 20, ...query }, quietly)))

/** Asks before something goes that may be there already, or is there as it was before it was changed. */
export const maySendAgain = (arrived: boolean) =>
  confirm({
    text: arrived
      ? '刚才那份已经提交成功。改过的这份要另外再提交吗？'
      : '刚才那份没有回音，可能已经提交成功。要再提交一次吗？',
    confirmText: '再提交',
    cancelText: '不用了',
  })

/** A question that the service refuses blocks nobody. */
export function untold(error: unknown): undefined {
  if (!(error instanceof Untold)) throw error
}
const look = <Sent, Row>({ rows }: Kind<Sent, Row>, sent: Sent) => rows(sent).catch(untold)
const keyOf = <Sent, Row>({ key }: Kind<Sent, Row>, row: Row) => (key ? key(row) : (row as { id?: unknown }).id)

/** Before the first try: forms go on changing, and what is like it may be there already. */
export async function firstTry<Sent, Row>(kind: Kind<Sent, Row>, sent: Sent): Promise<Try<Sent>> {
  const before = (await look(kind, sent))?.map((row) => keyOf(kind, row))
  return { sent: JSON.parse(JSON.stringify(sent)), before }
}

/** What became of a try: the row that was not there before and holds what was sent; or `isOpen` where nobody can know. */
export async function outcome<Sent, Row>(kind: Kind<Sent, Row>, { sent, before }: Try<Sent>) {
  const alike = (await look(kind, sent))?.filter((row) => kind.is(row, sent))
  const found = before && alike?.find((row) => !before.includes(keyOf(kind, row)))
  return { found, isOpen: !alike || (!before && alike.length > 0) }
}

/**
 * Sends what would be there twice if it went twice: `send(record, (record) => $http.post(…, record))`. Without an answer
 * it may have arrived all the same: then what is there counts as the answer, and is `found`. The next tap looks first;
 * what was changed since is sent as new. Where money is at stake, `place` is the page that shows what became of it.
 */
export function sendNew<Sent extends object, Row = never>({
  place,
  ...kind
}: Kind<Sent, Row> & { place?: string } = unlisted) {
  /** Set while an answer is missing. */
  let open: Try<Sent> | undefined

  function end(found: Row) {
    open = undefined
    unsayError()
    return { code: 200, data: null, found }
  }
  /** Nobody is invited to pay twice. */
  async function sendToPlace() {
    open = undefined
    await alert({ title: '还不知道刚才有没有成功', text: `请先到“${place}”看看，不要马上再来一次` })
  }

  return async <T>(
    sent: Sent,
    post: (sent: Sent) => Promise<ApiResult<T> | undefined>,
  ): Promise<Sending<T, Row> | undefined> => {
    if (open) {
      const isSame = JSON.stringify(open.sent) === JSON.stringify(sent)
      const { found, isOpen } = await outcome(kind, open)
      if (found && isSame) return end(found)
      if (isOpen && place) return void (await sendToPlace())
      if ((found || isOpen) && !(await maySendAgain(!!found))) return
      if (found || isOpen || !isSame) open = undefined
    }
    open ??= await firstTry(kind, sent)

    let lost: unknown
    const answer = await post(sent).catch((error) => {
      if (isRefusal(error)) open = undefined
      if (!place || isRefusal(error)) throw error
      lost = error
    })
    if (answer) {
      open = undefined
      return answer
    }
    // The line works again, or an error came over it: it can be looked up at once.
    const { found, isOpen } = await outcome(kind, open)
    if (found) return end(found)
    if (isOpen && place) return void (await sendToPlace())
    if (lost) throw lost
  }
}
