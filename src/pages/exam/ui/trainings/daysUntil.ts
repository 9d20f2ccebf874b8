import { daysBetween, type DateValue } from '@/utils/chinaTime'

/** Undefined for past and missing dates. */
export function daysUntil(time: DateValue) {
  const days = daysBetween(Date.now(), time)
  return days >= 0 ? days : undefined
}
