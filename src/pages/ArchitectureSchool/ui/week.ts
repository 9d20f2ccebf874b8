import type { WeekRow } from '@/api/architectureSchool'
import { rowsOf } from '@/utils/request'

/** A week in which nothing is marked yet. */
const newWeek = (): WeekRow[] => ['上午', '下午', '晚上'].map((time) => ({ time }))
export function weekOf(rows?: WeekRow[]): WeekRow[] {
  const week = rowsOf(rows)
  return week.length ? week : newWeek()
}
