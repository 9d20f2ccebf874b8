import type { Resume02WorkExperienceVO } from '@/api/userCenter'
import { formatDate, parseTime, thisYear } from '@/utils/chinaTime'

type Text = string | null | undefined

/** In full years. */
export function ageOf(birthday: Text) {
  const born = formatDate(birthday, 'yyyyMMdd')
  return born ? Math.floor((Number(formatDate(Date.now(), 'yyyyMMdd')) - Number(born)) / 10000) : undefined
}

/** By the year of birth alone; 0 when it is missing. */
export function calendarAge(birthday: Text) {
  const born = formatDate(birthday, 'yyyy')
  return born ? thisYear() - Number(born) : 0
}

const year = 365 * 24 * 3600 * 1000
/** Full years since the oldest entry, which is the last of the list. */
export function workYears(entries?: Resume02WorkExperienceVO[] | null) {
  const [month = ''] = /^\d{4}-\d\d/.exec(entries?.at(-1)?.startTime ?? '') ?? []
  return Math.max(0, Math.floor((Date.now() - parseTime(month)) / year)) || 0
}

/** "2019-03-01" is "2019.03.01". */
export const dotted = (date: Text) => (date ?? '').replace('-', '.').replace('-', '.')

/** "2015-09-01" is "2015-09". */
export const monthOf = (date: Text) => (date ? date.split('-', 2).join('-') : '未知')
