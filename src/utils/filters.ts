import { UnNullString } from './tool'

export { formatDate as formatTime } from './tool'

/** Shortens numbers from 10000 on: 12345 is "1.23万". */
export function numberFormat(count?: number | null) {
  if (!count) return 0
  if (count < 10000) return count
  const power = Math.min(3, Math.floor(Math.log(count) / Math.log(10000)))
  return (count / 10000 ** power).toFixed(2) + ['', '万', '亿', '万亿'][power]
}

/** "3000元-5000元" is "3-5K", or with `each` "3K-5K". Other texts are returned unchanged. */
export function changeSalary(text?: string | null, { each = false } = {}) {
  if (!text || text.includes('以上')) return text ?? ''
  const [low = NaN, high = NaN] = text.split('-').map((part) => parseInt(part) / 1000)
  if (text.includes('元') && text.includes('以下')) return low ? `${low}K${text.split('元')[1]}` : text
  return Number.isNaN(low + high) ? text : `${low}${each ? 'K' : ''}-${high}K`
}

/** "13800138000" is "138****8000". */
export const maskedPhone = (phone?: string) => phone && `${phone.slice(0, 3)}****${phone.slice(7)}`

/** "男 | 从业12年"; missing parts are "未知". */
export const sexAndYears = (sex?: number, years?: number) =>
  `${['', '男', '女'][sex ?? 0] || '未知'} | ${Number(years) > 0 ? `从业${years}年` : '未知'}`

/** Converts fen to yuan. Without an amount it returns 0, without decimals. */
export const yuan = (fen?: number | string) => (UnNullString(fen) ? (Number(fen) / 100).toFixed(2) : 0)

/** Always in KB, unlike `formatbytes`: "1.21KB". */
export const inKB = (bytes: unknown) => `${(Math.max(0, Number(bytes) || 0) / 1024).toFixed(2)}KB`

const byteUnits = ['B', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB']

/** Three digits: 1234 bytes are "1.23 KB", 999999 are "1.00 MB". */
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
