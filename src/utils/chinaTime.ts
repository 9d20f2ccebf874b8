/** A date, a timestamp in milliseconds, or a time as the service writes it. */
export type DateValue = Date | number | string | null | undefined

const day = 86_400_000
// The service writes China's time, always UTC+8, and mostly without a time zone.
const chinaOffset = 8 * 3_600_000

/** The timestamp of "2026-03-05 08:04:09", or of a shorter text like "2026-03"; NaN when it is no time. */
export function parseTime(value: DateValue) {
  if (typeof value !== 'string') return Number(value ?? NaN)
  // As in "2026-03-05T00:04:09.000+0000".
  if (/T.*(Z|[+-]\d\d:?\d\d)$/.test(value)) return Date.parse(value.replace(/(\d\d)(\d\d)$/, '$1:$2'))
  const parts = /^[1-9]\d{3}\b/.test(value) ? value.match(/\d+/g)! : []
  const [year = NaN, month = 1, date = 1, hour = 0, minute = 0, second = 0] = parts.map(Number)
  return Date.UTC(year, month - 1, date, hour, minute, second) - chinaOffset
}

/** By default in the format of the service. Empty when the value is no time. */
export function formatDate(value: DateValue, pattern = 'yyyy-MM-dd hh:mm:ss') {
  const date = new Date(parseTime(value) + chinaOffset)
  if (Number.isNaN(date.getTime())) return ''
  const parts: [RegExp, number][] = [
    [/M+/, date.getUTCMonth() + 1],
    [/d+/, date.getUTCDate()],
    [/h+/, date.getUTCHours()],
    [/m+/, date.getUTCMinutes()],
    [/s+/, date.getUTCSeconds()],
  ]
  return parts.reduce(
    (text, [run, part]) => text.replace(run, ({ length }) => String(part).padStart(Math.min(length, 2), '0')),
    pattern.replace(/y{1,4}/, ({ length }) => String(date.getUTCFullYear()).slice(-length)),
  )
}

/** How far the phone's clock is ahead of the service's. */
let clockOffset = 0
/** Takes the `Date` header of a response. */
export function syncClock(date?: string | null) {
  const sent = Date.parse(date ?? '')
  if (sent) clockOffset = Date.now() - sent
}
/** The current time of the service. Use it for deadlines: a wrong phone clock would shorten an exam. */
export const serviceNow = () => Date.now() - clockOffset

export const thisYear = () => Number(formatDate(Date.now(), 'yyyy'))

const dayOf = (time: DateValue) => Math.floor((parseTime(time) + chinaOffset) / day)
/** Calendar days, not periods of 24 hours. */
export const daysBetween = (start: DateValue, end: DateValue) => dayOf(end) - dayOf(start)

/** Vant's calendar works in the phone's time zone. */
export const toCalendarDate = (time: DateValue) => new Date(formatDate(time, 'yyyy/MM/dd'))
export const fromCalendarDate = (day: Date) => `${day.getFullYear()}-${day.getMonth() + 1}-${day.getDate()}`
