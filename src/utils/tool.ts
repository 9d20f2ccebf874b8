import { asAddress, open } from '@/platform/pages'
import { formatDate, parseTime, serviceNow, thisYear, type DateValue } from './chinaTime'

export { formatDate }

type Text = string | null | undefined

/** The `UnNull…` functions return true when the value is not empty. */
export const UnNullString = (value: unknown) => {
  const text = String(value ?? '')
  return !!text.trim() && text !== 'null' && text !== 'NULL'
}
export const UnNullArray = (value: unknown) => !!value && (value as { length?: unknown }).length !== 0
export const UnNullObject = (value: unknown) => Object.keys(value ?? {}).length > 0
export const UnNullObjectValues = (record?: object | null) =>
  Object.values(record ?? {}).some((value?: { length?: number } | null) => (value?.length ?? 0) > 0)

const minute = 60
const hour = 60 * minute
const day = 24 * hour

/** False when there is no time. */
export const isPast = (value: DateValue) => parseTime(value) < serviceNow()
const twoDigits = (part: number) => String(part).padStart(2, '0')

export const timeStamp = (value: DateValue) => formatDate(value, 'yyyy-MM-dd ')
export const getDate = () => formatDate(Date.now(), 'yyyy/MM/dd')
export const getNewTime = () => formatDate(Date.now(), 'yyyy-MM-dd')

/** The first ("start") or last ("end") day of a date picker; otherwise today. */
export function getTimeDate(which?: string) {
  const year = thisYear() + (which === 'start' ? -60 : which === 'end' ? 2 : 0)
  return formatDate(formatDate(Date.now(), `${year}-MM-dd`), 'yyyy-MM-dd')
}

export function formatDuring(seconds: number, pattern = 'dd:hh:mm:ss') {
  const whole = Math.round(seconds)
  const parts = { dd: whole / day, hh: (whole % day) / hour, mm: (whole % hour) / minute, ss: whole % minute }
  return Object.entries(parts).reduce(
    (text, [token, part]) => text.replace(token, twoDigits(Math.trunc(part))),
    pattern,
  )
}

const ages: [number, string][] = [
  [365 * day, '年前'],
  [30 * day, '月前'],
  [day, '天前'],
  [hour, '小时前'],
  [minute, '分钟前'],
]
export function timeCalculation(start: DateValue, end: DateValue) {
  const age = Math.trunc((parseTime(end) - parseTime(start)) / 1000)
  if (Number.isNaN(age)) return ''
  for (const [unit, text] of ages) {
    // Rounds up shortly before a full unit: 59:50 is an hour.
    const count = Math.floor(age / unit + 0.005)
    if (count > 0) return count + text
  }
  return '现在'
}

export function changeTimeEven(time: Text) {
  // The phone's clock may be behind the service's.
  const age = Math.max(0, Math.floor(Date.now() / 1000) - parseTime(time) / 1000)
  if (age < hour) return `${Math.floor(age / minute)}分钟前`
  if (age < day) return `${Math.floor(age / hour)}小时前`
  if (age < 30 * day) return `${Math.floor(age / day)}天前`
  return time?.match(/^(.*?)[ T]/)?.[1] ?? ''
}

/** "2026-03-05 08:04:09" is "2026-03-05". */
export const timeInterception = (text: Text) => text && text.split(/[ T]/)[0]

/** Calls `callback` every second with the remaining seconds, down to 0. */
export function countDown(left: number, callback: (left: number) => void) {
  const timer = setInterval(() => {
    if (left <= 0) return clearInterval(timer)
    callback(--left)
  }, 1000)
}

const characters = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz'
const draw = (from: string) => from.charAt(Math.random() * from.length)

/** With a length of 0 it returns a UUID. */
export function guid(length = 32, prefix = true, size = characters.length) {
  const id = length
    ? Array.from({ length }, () => draw(characters.slice(0, size))).join('')
    : 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'
        .replace(/x/g, () => draw(characters.slice(0, 16)))
        .replace('y', draw('89AB'))
  return prefix ? `u${id.slice(1)}` : id
}

const fileTypes = [
  [/^(png|jpe?g|bmp|gif)$/, 'image'],
  [/^txt$/, 'txt'],
  [/^pdf$/, 'pdf'],
  [/^docx?$/, 'word'],
  [/^xlsx?$/, 'exce'],
  [/./, 'other'],
] as const
export const matchType = (name: Text) => {
  const extension = name?.split('.').pop() ?? ''
  return fileTypes.find(([pattern]) => pattern.test(extension))?.[1] ?? false
}

const numerals = '零一二三四五六七八九'
const spell = (digit: string) => numerals.charAt(Number(digit))
const places = ['', '十', '百', '千']

const spellGroup = (digits: string) =>
  [...digits].map((digit, i) => {
    const place = digits.length - 1 - i
    if (digit !== '0') return spell(digit) + places[place]
    // Of all zeros only the one before the units is spelt out.
    return place === 1 && !digits.endsWith('0') ? '零' : ''
  })
const groupMark = (digits: string, place: number) => {
  if (place % 2) return Number(digits) ? '万' : ''
  return place ? '亿' : ''
}

export function NoToChinese(number: number | string) {
  const [, whole, fraction] = /^0*(\d*)(?:\.(\d*))?$/.exec(String(number)) ?? []
  if (whole === undefined) return '零'
  const groups = whole.match(/\d{1,4}(?=(\d{4})*$)/g) ?? []
  const spelt = groups.flatMap((digits, i) => [...spellGroup(digits), groupMark(digits, groups.length - 1 - i)])
  if (fraction) spelt.push('点', ...[...fraction].map(spell))
  return spelt.join('')
}

/** Luhn checksum of a bank card number. */
export function checkBankno(number: string) {
  const sum = [...number].reverse().reduce((sum, digit, i) => {
    const value = Number(digit) * (i % 2 ? 2 : 1)
    return sum + (value > 9 ? value - 9 : value)
  }, 0)
  return number !== '' && sum % 10 === 0
}

/** Rare characters, as some surnames have them, take two places of a text. */
export const initialOf = (name: string) => [...name][0]

/** The province of a region: "贵州省-贵阳市" is "贵州省". */
export const backRegionEven = (region: Text) => region && region.split(region.includes(',') ? ',' : '-')[0]
export const replaceStr = (text: Text, replacement: string) => text && text.split(',').join(replacement)
export const stringReplace = (text: Text, length: number) =>
  text && text.length > 10 ? `${text.slice(0, length)}...` : text

/** @public */
export const pageTool = (path: string) => open(asAddress(path))

const radians = (degrees: number) => (degrees * Math.PI) / 180
const haversine = (degrees: number) => Math.sin(radians(degrees) / 2) ** 2

/** In metres. */
export function calculationDistance(longitude: number, latitude: number, toLatitude: number, toLongitude: number) {
  const along = Math.cos(radians(latitude)) * Math.cos(radians(toLatitude)) * haversine(toLongitude - longitude)
  return Math.round(2 * 6_371_000 * Math.asin(Math.sqrt(haversine(toLatitude - latitude) + along)))
}
