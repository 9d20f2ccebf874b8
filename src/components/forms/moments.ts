import { formatDate, thisYear } from '@/utils/chinaTime'

/** How exact a chosen moment is: "2026-05-01", "2026-05", "2026-05-01 09:30:00", "09:30:00". */
export type MomentKind = 'date' | 'month' | 'datetime' | 'time'

const wheels = [
  { unit: '年', before: '', first: 1900, last: () => thisYear() + 30 },
  { unit: '月', before: '-', first: 1, last: () => 12 },
  { unit: '日', before: '-', first: 1, last: ([year, month]: string[]) => daysOf(Number(year), Number(month)) },
  { unit: '时', before: ' ', first: 0, last: () => 23 },
  { unit: '分', before: ':', first: 0, last: () => 59 },
]
const daysOf = (year: number, month: number) => Number(formatDate(Date.UTC(year, month, 0), 'd'))
/** The wheels of each kind, how much of its text a row shows, and what the text ends with. */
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
/** As a row shows it; a text that is no moment, "长期", stands as it is. */
export const shownMoment = (kind: MomentKind, moment?: string | null) => moment?.slice(0, kinds[kind].shown)

/** What the wheels offer between two bounds, and where they stand: each as `turned`, or as near to it as it can. */
export function momentWheels(kind: MomentKind, turned: string[], min?: string, max?: string) {
  const at: string[] = []
  // A bound counts for a wheel while all wheels before it stand at that bound.
  const edge = (bound: string[] = [], i: number) => (at.every((part, k) => part === bound[k]) ? bound[i] : undefined)
  const [low, high] = [momentParts(min), momentParts(max)]
  const columns = wheelsOf(kind).map(({ unit, first, last }, i) => {
    const from = Number(edge(low, i) ?? first)
    const to = Math.max(from, Number(edge(high, i) ?? last(at)))
    at.push(twoDigits(Math.min(Math.max(Number(turned[i] ?? from), from), to)))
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
