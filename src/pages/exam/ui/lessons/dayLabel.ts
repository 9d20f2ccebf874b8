import { formatDate } from '@/utils/tool'

/** "今天", or month and day. */
export const dayLabel = (time?: string) =>
  formatDate(time, 'yyyy-MM-dd') === formatDate(new Date(), 'yyyy-MM-dd') ? '今天' : formatDate(time, 'MM-dd')
