import { formatDate } from '@/utils/tool'

const midnight = (time: Parameters<typeof formatDate>[0]) => Date.parse(formatDate(time, 'yyyy-MM-dd'))

/** Whole days from today to the day of an exam; nothing when it is over, or has no date. */
export function daysUntil(time?: string | null) {
  const days = (midnight(time) - midnight(new Date())) / 86_400_000
  return days >= 0 ? days : undefined
}
