import { daysBetween, formatDate } from '@/utils/chinaTime'

/** "今天", or month and day. */
export const dayLabel = (time?: string) => (daysBetween(time, Date.now()) === 0 ? '今天' : formatDate(time, 'MM-dd'))
