import type { ApiResult, PageVO } from '@/api/types'

/** A call that the client refused before or instead of sending it. It carries the status 0, like a call without answer. */
export class RequestError extends Error {
  readonly statusCode = 0
  get errMsg() {
    return this.message
  }
}

/** Tells a refused request from one that got no response. */
export const isRequestError = (error: unknown) => error instanceof RequestError

/** What pages mean by "it worked"; some answers carry the code as text. */
export const isOK = <Answer extends ApiResult>(answer?: Answer): answer is Answer & { code: 200 | '200' } =>
  Number(answer?.code) === 200

/** Whether the service itself says no. After an error inside it (5xx) or on the way, it may have made a change. */
export const isRefusal = (answer?: ApiResult) =>
  !!Number(answer?.code) && !isOK(answer) && !/^5\d\d$/.test(String(answer?.code))

/** What became of a request that changes something; never rejects. `isDone` is undefined when nobody knows. */
export async function outcomeOf<T>(call: Promise<ApiResult<T> | undefined>) {
  try {
    const answer = await call
    return { answer, error: undefined, isDone: isOK(answer) || (isRefusal(answer) ? false : undefined) }
  } catch (error) {
    return { answer: undefined, error, isDone: isRequestError(error) ? false : undefined }
  }
}

/** The service answered, but without the requested data. */
export class NoData extends Error {}

/** The answer's data; throws when there is none. */
export function requireData<T>(answer: ApiResult<T> | undefined): T {
  if (isOK(answer)) return answer.data
  // The login dialog is already open, so the caller need not show another message.
  throw Number(answer?.code) === 401 ? new RequestError('signed out') : new NoData('no data')
}

// The service may send another type than documented: a text, or an empty list instead of a record.

/** The data if it is a single record. */
export const recordOf = <T>(data: T) =>
  data && typeof data === 'object' && !Array.isArray(data)
    ? (data as Exclude<T, unknown[] | string | number | null | undefined>)
    : undefined

/** The rows of a list or of one page of it; empty when the data is neither. */
export function rowsOf<T>(data?: Partial<PageVO<T>> | T[] | null): T[] {
  const rows = Array.isArray(data) ? data : recordOf(data)?.records
  return Array.isArray(rows) ? rows : []
}

/** The service sends null for missing fields, and some ids as numbers; pages only know undefined and texts. */
const tidy = (name: string, value: unknown) => {
  if (value === null) return undefined
  if (typeof value === 'number' && value && /^id$|Id$|_id$/.test(name)) return String(value)
  // Removed entries leave holes in arrays; `filter` skips them.
  return Array.isArray(value) ? value.filter(() => true) : value
}

/** Parses JSON text; undefined when it is empty or invalid. */
export function fromJson<T>(text?: string | null): T | undefined {
  try {
    return JSON.parse(text || 'null', tidy)
  } catch {
    return undefined
  }
}
