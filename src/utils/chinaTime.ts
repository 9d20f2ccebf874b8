/** A moment, its milliseconds, or the text of a time as the service writes it. */
export type DateValue = Date | number | string | null | undefined

const day = 86_400_000
// The service writes China's time and names no zone: eight hours ahead of UTC, in summer too.
const ahead = 8 * 3_600_000

/** The milliseconds of a time, "2026-03-05 08:04:09" or its beginning; NaN for what cannot be read as one. */
export function readTime(value: DateValue) {
  if (typeof value !== 'string') return Number(value ?? NaN)
  const parts = /^[1-9]\d{3}\b/.test(value) ? value.match(/\d+/g)! : []
  const [year = NaN, month = 1, date = 1, hour = 0, minute = 0, second = 0] = parts.map(Number)
  return Date.UTC(year, month - 1, date, hour, minute, second) - ahead
}

/** As the service writes it, or in another pattern; the empty text for what cannot be read as a time. */
export function formatDate(value: DateValue, pattern = 'yyyy-MM-dd hh:mm:ss') {
  const date = new Date(readTime(value) + ahead)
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

/** How far the phone's clock is ahead of the service's: minutes of it would be taken off an exam. */
let off = 0
export function hearTime(date?: string | null) {
  const sent = Date.parse(date ?? '')
  if (sent) off = Date.now() - sent
}
/** For what ends at a moment that the service names. */
export const serviceNow = () => Date.now() - off

export const thisYear = () => Number(formatDate(Date.now(), 'yyyy'))

const dayOf = (time: DateValue) => Math.floor((readTime(time) + ahead) / day)
/** How many midnights lie between two times. */
export const daysBetween = (start: DateValue, end: DateValue) => dayOf(end) - dayOf(start)

/** The kit's calendar takes and gives days of the phone's own zone. */
export const calendarDay = (time: DateValue) => new Date(formatDate(time, 'yyyy/MM/dd'))
export const chosenDay = (day: Date) => `${day.getFullYear()}-${day.getMonth() + 1}-${day.getDate()}`
