import { Hono, type Context } from 'hono'
import type { Path } from '../../src/api/path.ts'
import type { ApiResult } from '../../src/api/types.ts'
import { newWorld, worldOf, type World } from './worlds.ts'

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

/** Of a record. Who only asks for one gets none, as usual: `null` is no error. */
export class Missing extends Refusal {}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each handler knows what its requests contain
export type Sent = any

export interface Call {
  world: World
  /** Query and body fields together. */
  input: Record<string, Sent>
  /** The body as sent, for paths that expect a JSON list. */
  body: Sent
  /** The bearer token, or an empty string. */
  token: string
  request: Context['req']
}

/** A handler may return nothing if the app expects no data. */
type Data<T> = T | Response | (null extends T ? void : never)
type Answer<T> = Data<T> | Promise<Data<T>>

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

/** Turns the paths of files and payments in an answer into full addresses, which phones need. */
const withAddresses = (answer: ApiResult, { origin }: URL) =>
  JSON.stringify(answer)
    .replaceAll('"/api/files/', `"${origin}/api/files/`)
    .replaceAll('"stand-in /', `"stand-in ${origin}/`)

const route =
  (method: 'GET' | 'POST') =>
  <T>(path: Path<T>, answer: (call: Call) => Answer<T>) => {
    app.on(method, path.startsWith('/') ? path : `/${path}`, async (context) => {
      const data = await answer(await read(context))
      if (data instanceof Response) return data
      const result = { code: 200, success: true, data: data ?? null, msg: '操作成功' }
      const text = withAddresses(result, new URL(context.req.url))
      return context.body(text, 200, { 'content-type': 'application/json' })
    })
  }

export const get = route('GET')
export const post = route('POST')

app.delete('/api/world', ({ req, body }) => {
  newWorld(req.header('x-world'))
  return body(null)
})
app.post('/api/world/staff', ({ req, body }) => {
  worldOf(req.header('x-world')).letStaffDecide()
  return body(null)
})

app.onError((error, context) => {
  if (error instanceof Missing && context.req.method === 'GET')
    return context.json({ code: 200, success: true, data: null, msg: '暂无数据' })
  if (!(error instanceof Refusal)) console.error(error)
  const { code, status } = error instanceof Refusal ? error : { code: 500, status: 500 }
  return context.json({ code, success: false, data: null, msg: error.message }, status as 200)
})

app.notFound((context) => context.json({ code: 404, success: false, data: null, msg: '没有这个服务' }, 404))
