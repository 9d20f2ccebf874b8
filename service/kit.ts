import { Hono, type Context } from 'hono'
import { hash } from 'node:crypto'
import type { Path } from '../src/api/path.ts'
import type { ApiResult, PageVO } from '../src/api/types.ts'

/** One set of records. Each test names its own in the header `x-world` and starts from fresh seeds. */
export class World {
  private readonly kept = new Map<unknown, unknown>()

  keep<T>(key: (world: World) => T): T {
    if (!this.kept.has(key)) this.kept.set(key, key(this))
    return this.kept.get(key) as T
  }
}

const worlds = new Map<string, World>()

export function worldOf(name = '') {
  if (!worlds.has(name)) worlds.set(name, new World())
  return worlds.get(name)!
}

/** Records of an area: `const posts = records(seedPosts)`, then `posts(world)` are this world's own. */
export const records =
  <T>(seed: (world: World) => T) =>
  (world: World): T =>
    world.keep(seed)

/** An answer other than success: `throw new Refusal('余额不足', 40031, 400)`. */
export class Refusal extends Error {
  readonly code: number
  readonly status: number
  constructor(message: string, code = 400, status = 200) {
    super(message)
    this.code = code
    this.status = status
  }
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- what a request sends has the shape its handler expects
type Sent = any

export interface Call {
  world: World
  /** Query and body fields together. */
  input: Record<string, Sent>
  /** The JSON body as sent, where it is a list and not a record. */
  body: Sent
  /** The bearer token, or the empty text. */
  token: string
  request: Context['req']
}

type Answer<T> = T | Response | Promise<T | Response>

export const app = new Hono()

async function read(context: Context): Promise<Call> {
  const request = context.req
  const type = request.header('content-type') ?? ''
  const body: Sent = type.includes('json')
    ? await request.json().catch(() => ({}))
    : type.includes('form')
      ? await request.parseBody({ all: true })
      : {}
  return {
    world: worldOf(request.header('x-world')),
    input: { ...request.query(), ...(Array.isArray(body) ? {} : body) },
    body,
    token: (request.header('blade-auth') ?? '').replace(/^Bearer /, ''),
    request,
  }
}

const route =
  (method: 'GET' | 'POST') =>
  <T>(path: Path<T>, answer: (call: Call) => Answer<T>) => {
    app.on(method, path.startsWith('/') ? path : `/${path}`, async (context) => {
      const data = await answer(await read(context))
      if (data instanceof Response) return data
      return context.json({ code: 200, success: true, data, msg: '操作成功' } satisfies ApiResult)
    })
  }

export const get = route('GET')
export const post = route('POST')

app.onError((error, context) => {
  if (!(error instanceof Refusal)) console.error(error)
  const { code, status } = error instanceof Refusal ? error : { code: 500, status: 500 }
  return context.json({ code, success: false, data: null, msg: error.message }, status as 200)
})

app.notFound((context) => context.json({ code: 404, success: false, data: null, msg: '没有这个服务' }, 404))

let lastId = 1_602_300_000_000_000_000n
/** 19 digits, as the real service's: too long for a number. */
export const newId = () => String((lastId += 7_340_033n))

/** The id of a seeded record: the same in every run and world, so that links to it last. */
export const seedId = (name: string) =>
  String(1_500_000_000_000_000_000n + (BigInt(`0x${hash('md5', name)}`) % 100_000_000_000_000_000n))

/** Seeded rows, each with such an id: `seeded('course', [{ name: '…' }])`. */
export const seeded = <T extends object>(name: string, rows: T[]) =>
  rows.map((row, i) => ({ id: seedId(`${name} ${i}`), ...row }))

export function page<T>(rows: T[], { current = 1, size = 10 }: Record<string, Sent>): PageVO<T> {
  const [at, length] = [Number(current) || 1, Number(size) || 10]
  return {
    records: rows.slice((at - 1) * length, at * length),
    total: rows.length,
    size: length,
    current: at,
    pages: Math.ceil(rows.length / length),
  }
}

export function one<T extends { id?: string }>(rows: T[], id: unknown, missing = '记录不存在'): T {
  const row = rows.find((row) => row.id === String(id))
  if (!row) throw new Refusal(missing)
  return row
}

/** Changes the record with the input's `id`, or adds a new one in front. */
export function save<T extends { id?: string }>(rows: T[], input: Partial<T>): T {
  const row = input.id && rows.find((row) => row.id === String(input.id))
  if (row) return Object.assign(row, input)
  const added = { ...input, id: newId() } as T
  rows.unshift(added)
  return added
}

export function remove<T extends { id?: string }>(rows: T[], ids: unknown) {
  const gone = new Set((Array.isArray(ids) ? ids : String(ids).split(',')).map(String))
  for (let i = rows.length; i--;) if (gone.has(rows[i]!.id!)) rows.splice(i, 1)
}

/** Answers the input; the first of the named fields that was not sent refuses the request. */
export function need(input: Record<string, Sent>, fields: Record<string, string>) {
  for (const [field, label] of Object.entries(fields))
    if (input[field] === undefined || input[field] === null || input[field] === '')
      throw new Refusal(`${label}不能为空`)
  return input
}

export const daysAgo = (days: number, time = '09:30:00') => {
  const date = new Date(Date.now() - days * 86_400_000)
  const two = (n: number) => String(n).padStart(2, '0')
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())} ${time}`
}

export const now = () => daysAgo(0, new Date().toTimeString().slice(0, 8))

/** The staff looks at what was sent in; it refuses, with a reason, what has "驳回" in its name. */
export const staffReview = (name: string, decide: (reason?: string) => void) =>
  setTimeout(() => decide(name.includes('驳回') ? '资料不完整，请补充后重新提交' : undefined), 3000).unref()
