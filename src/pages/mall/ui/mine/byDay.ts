import type { FootprintVO } from '@/api/mall'
import { formatDate } from '@/utils/tool'

interface Day {
  day: string
  rows: FootprintVO[]
}

/** Groups footprints by day. A day stays on the page where it first appeared. */
export function byDay(pages: FootprintVO[][]): Day[][] {
  const days = new Map<string, Day>()
  return pages.map((rows) =>
    rows.flatMap((row) => {
      const day = formatDate(row.updateTime, 'yyyy-MM-dd')
      const existing = days.get(day)
      if (existing) existing.rows.push(row)
      else days.set(day, { day, rows: [row] })
      return existing ? [] : [days.get(day)!]
    }),
  )
}
