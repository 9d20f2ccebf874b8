import type { PageVO } from '../../src/api/types.ts'
import { Missing, Refusal, type Sent } from './routes.ts'
import { newId, now } from './seeds.ts'
import type { World } from './worlds.ts'

/** Returns the input, or refuses the request if one of these fields is missing or blank. */
export function need(input: Record<string, Sent>, fields: Record<string, string>) {
  for (const [field, label] of Object.entries(fields))
    if (!String(input[field] ?? '').trim()) throw new Refusal(`${label}不能为空`)
  return input
}

/**
 * Filters rows by their values: `where(jobs(world), { region, type })`. Empty values match everything, and a field with
 * comma-separated keys matches each of them.
 */
export const where = <T extends object>(rows: T[], asked: { [Field in keyof T]?: unknown }) =>
  rows.filter((row) =>
    Object.entries(asked).every(
      ([field, value]) =>
        (value ?? '') === '' ||
        String(row[field as keyof T] ?? '')
          .split(',')
          .includes(String(value)),
    ),
  )

/** The requested page of rows; `shown` converts each row into what the caller may see. */
export function page<T>(rows: T[], asked: Record<string, Sent>): PageVO<T>
export function page<T, Shown>(rows: T[], asked: Record<string, Sent>, shown: (row: T) => Shown): PageVO<Shown>
export function page<T>(rows: T[], { current, size }: Record<string, Sent>, shown = (row: T): unknown => row) {
  const [at, length] = [Number(current) || 1, Number(size) || 10]
  return {
    records: rows.slice((at - 1) * length, at * length).map((row) => shown(row)),
    total: rows.length,
    size: length,
    current: at,
    pages: Math.ceil(rows.length / length),
  }
}

export function one<T extends { id?: string }>(rows: T[], id: unknown, missing = '记录不存在'): T {
  const row = rows.find((row) => row.id === String(id))
  if (!row) throw new Missing(missing)
  return row
}

interface Stored {
  id?: string
  status?: number
  createTime?: string
}

/**
 * Updates the record with the sent id, or adds a new one in front. `owner`, such as `{ userId }`, protects records: no
 * request can change those of others, give one away, or set its status.
 */
export function save<T extends Stored>(rows: T[], sent: Record<string, Sent>, owner: Partial<T>): T {
  const isOwn = (row: T) => Object.entries(owner).every(([field, value]) => row[field as keyof T] === value)
  const old = sent.id ? one(rows.filter(isOwn), sent.id) : undefined
  const { id, status, createTime }: Stored = old ?? { id: newId(), status: 0, createTime: now() }
  const row = Object.assign(old ?? ({} as T), sent, owner, { id, status, createTime })
  if (!old) rows.unshift(row)
  return row
}

/** Deletes the records with these ids if all of them are `among` those that the caller may delete. */
export function remove<T extends { id?: string }>(rows: T[], ids: unknown, among = rows) {
  const gone = new Set([ids].flat().map((id) => one(among, id)))
  for (const row of gone) rows.splice(rows.indexOf(row), 1)
}

/** Plays the staff's review after three seconds: a name that contains "驳回" is rejected with a reason. */
export function staffReview(world: World, name: string, decide: (reason?: string) => void) {
  // Read before the timer starts: a name that is no text fails this request instead of ending the server.
  const reason = name.includes('驳回') ? '资料不完整，请补充后重新提交' : undefined
  world.later(3000, () => decide(reason))
}
