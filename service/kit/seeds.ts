import { hash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { formatDate } from '../../src/utils/chinaTime.ts'

let lastId = 1_602_300_000_000_000_000n
/** 19 digits like the real service's ids, which are too long for a number. */
export const newId = () => String((lastId += 7_340_033n))

/** The id of a seeded record, the same in every run, so that links to it stay valid. */
export const seedId = (name: string) =>
  String(1_500_000_000_000_000_000n + (BigInt(`0x${hash('md5', name)}`) % 100_000_000_000_000_000n))

/** Adds such ids to seeded rows: `seeded('course', [{ name: '…' }])`. */
export const seeded = <T extends object>(name: string, rows: T[]) =>
  rows.map((row, i) => ({ id: seedId(`${name} ${i}`), ...row }))

/** The text of `seeds/<name>.txt`. */
export const seedText = (name: string) => readFileSync(new URL(`../seeds/${name}.txt`, import.meta.url), 'utf8').trim()

/** Parses a text table: one row per line, cells separated by spaces, "-" for an empty cell. */
export const table = (text: string) =>
  text
    .trim()
    .split('\n')
    .map((line) => line.split(' ').map((cell) => (cell === '-' ? '' : cell)))

export const now = () => formatDate(Date.now())
/** The time some minutes ago, or in the future if negative. */
export const minutesAgo = (minutes: number) => formatDate(Date.now() - minutes * 60_000)

/** A time some days ago, or in the future if negative. Times of today are never later than now. */
export function daysAgo(days: number, time = '09:30:00') {
  const then = formatDate(Date.now() - days * 86_400_000, `yyyy-MM-dd ${time}`)
  return Math.floor(days) === 0 && then > now() ? now() : then
}

export const thisYear = Number(now().slice(0, 4))
