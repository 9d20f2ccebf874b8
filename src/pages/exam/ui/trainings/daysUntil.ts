import { daysBetween, type DateValue } from '@/utils/chinaTime'

/** Whole days from today to the day of an exam; nothing when it is over, or has no date. */
export function daysUntil(time: DateValue) {
  const days = daysBetween(Date.now(), time)
  return days >= 0 ? days : undefined
}
