import { days, type WeekRow } from '@/api/architectureSchool'
import { rowsOf } from '@/utils/request'

const busy = Object.fromEntries(days.map((day) => [day, false]))
const newWeek = (): WeekRow[] => ['上午', '下午', '晚上'].map((time) => ({ time, ...busy }))

export function weekOf(rows?: WeekRow[]): WeekRow[] {
  const week = rowsOf(rows)
  return week.length ? week : newWeek()
}
