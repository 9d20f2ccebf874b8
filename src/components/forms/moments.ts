import { formatDate, thisYear } from '@/utils/chinaTime'

/** The formats are "2026-05-01", "2026-05", "2026-05-01 09:30:00" and "09:30:00". */
export type MomentKind = 'date' | 'month' | 'datetime' | 'time'

const wheels = [
  { unit: '年', before: '', first: 1900, last: () => thisYear() + 30 },
  { unit: '月', before: '-', first: 1, last: () => 12 },
  { unit: '日', before: '-', first: 1, last: ([year, month]: string[]) => daysOf(Number(year), Number(month)) },
  { unit: '时', before: ' ', first: 0, last: () => 23 },
  { unit: '分', before: ':', first: 0, last: () => 59 },
]
const daysOf = (year: number, month: number) => Number(formatDate(Date.UTC(year, month, 0), 'd'))
/** `span` selects the wheels, `shown` is the number of characters in a form row, `end` completes the value. */
const kinds = {
  date: { span: [0, 3], shown: 10, end: '' },
  month: { span: [0, 2], shown: 7, end: '' },
  datetime: { span: [0, 5], shown: 16, end: ':00' },
  time: { span: [3, 5], shown: 5, end: ':00' },
}
export const isMoment = (kind?: string): kind is MomentKind => !!kind && kind in kinds
const wheelsOf = (kind: MomentKind) => wheels.slice(...kinds[kind].span)

const twoDigits = (part: string | number) => String(part).padStart(2, '0')
export const momentParts = (moment?: string | null) => moment?.match(/\d+/g)?.map(twoDigits)
/** The text in a form row. Keeps texts such as "长期". */
export const shownMoment = (kind: MomentKind, moment?: string | null) => moment?.slice(0, kinds[kind].shown)

/** Returns the options between two bounds, and the closest ones to `selected`. */
export function momentWheels(kind: MomentKind, selected: string[], min?: string, max?: string) {
  const at: string[] = []
  // A bound limits a wheel only if all wheels before it are at that bound.
  const edge = (bound: string[] = [], i: number) => (at.every((part, k) => part === bound[k]) ? bound[i] : undefined)
  const [low, high] = [momentParts(min), momentParts(max)]
  const columns = wheelsOf(kind).map(({ unit, first, last }, i) => {
    const from = Number(edge(low, i) ?? first)
    const to = Math.max(from, Number(edge(high, i) ?? last(at)))
    at.push(twoDigits(Math.min(Math.max(Number(selected[i] ?? from), from), to)))
    return Array.from({ length: to - from + 1 }, (_, k) => ({
      value: twoDigits(from + k),
      text: twoDigits(from + k) + unit,
    }))
  })
  return { columns, at }
}

export const momentText = (kind: MomentKind, at: string[]) =>
  wheelsOf(kind)
    .map(({ before }, i) => (i ? before : '') + at[i])
    .join('') + kinds[kind].end
