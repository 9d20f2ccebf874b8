import { UnNullString } from './tool'

export { formatDate as formatTime } from './tool'

/** Counts from 10000 on in 万, 亿 or 万亿. */
export function numberFormat(count?: number | null) {
  if (!count) return 0
  if (count < 10000) return count
  const power = Math.min(3, Math.floor(Math.log(count) / Math.log(10000)))
  return (count / 10000 ** power).toFixed(2) + ['', '万', '亿', '万亿'][power]
}

/** Monthly yuan in thousands: "3000元-5000元" is "3-5K", or with `each` "3K-5K". Shows what it cannot read as it is. */
export function changeSalary(text?: string | null, { each = false } = {}) {
  if (!text || text.includes('以上')) return text ?? ''
  const [low = NaN, high = NaN] = text.split('-').map((part) => parseInt(part) / 1000)
  if (text.includes('元') && text.includes('以下')) return low ? `${low}K${text.split('元')[1]}` : text
  return Number.isNaN(low + high) ? text : `${low}${each ? 'K' : ''}-${high}K`
}

/** "13800138000" is "138****8000". */
export const maskedPhone = (phone?: string) => phone && `${phone.slice(0, 3)}****${phone.slice(7)}`

/** "男 | 从业12年", as far as somebody told it. */
export const sexAndYears = (sex?: number, years?: number) =>
  `${['', '男', '女'][sex ?? 0] || '未知'} | ${Number(years) > 0 ? `从业${years}年` : '未知'}`

/** An amount in fen as yuan; a bare 0 where there is none. */
export const yuan = (fen?: number | string) => (UnNullString(fen) ? (Number(fen) / 100).toFixed(2) : 0)

/** A size as the legal centre and the document samples tell it: "1.21KB". */
export const inKB = (bytes: unknown) => `${(Math.max(0, Number(bytes) || 0) / 1024).toFixed(2)}KB`

const byteUnits = ['B', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB']

/** A size in three digits: 1234 bytes are "1.23 KB". What rounds to 1000 is written in the next unit. */
export function formatbytes(bytes: unknown): string {
  let size = Number(bytes)
  if (!(size > 0)) return '0 B'
  let unit = 0
  while (Number(size.toPrecision(3)) >= 1000 && unit < byteUnits.length - 1) {
    size /= 1000
    unit++
  }
  return `${size.toPrecision(3)} ${byteUnits[unit]}`
}
