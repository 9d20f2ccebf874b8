import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { etag } from 'hono/etag'
import { app, serveSockets } from './server.ts'
import { signInHint } from './accounts.ts'

const port = Number(process.env.PORT ?? 8100)
const remote = process.env.SERVICE?.replace(/\/$/, '')

const site = new Hono()
site.use('/api/*', compress())
if (remote) {
  site.all('/api/*', async ({ req }) => {
    const headers = new Headers(req.raw.headers)
    headers.delete('host')
    if (process.env.CLIENT) headers.set('authorization', `Basic ${process.env.CLIENT}`)
    const body = ['GET', 'HEAD'].includes(req.method) ? undefined : await req.arrayBuffer()
    const { pathname, search } = new URL(req.url)
    const answer = await fetch(remote + pathname + search, { method: req.method, headers, body })
    return new Response(answer.body, {
      status: answer.status,
      headers: { 'content-type': answer.headers.get('content-type') ?? '' },
    })
  })
} else site.all('/api/*', ({ req }) => app.fetch(req.raw))

// Built files carry a hash in their names. A picture is shown as it is known, and looked after for the next time; the
// page that names all others is asked for each time.
const kept: Record<string, string> = {
  assets: 'public, max-age=31536000, immutable',
  static: 'public, max-age=86400, stale-while-revalidate=31536000',
}
site.use(async (context, next) => {
  await next()
  if (context.res.ok) context.header('cache-control', kept[context.req.path.split('/')[1]!] ?? 'no-cache')
})
site.use('/', etag())
site.use(serveStatic({ root: 'dist', precompressed: true }))

const server = serve({ fetch: site.fetch, port }, () => {
  console.log(`Kestova  http://localhost:${port}`)
  console.log(remote ? `Service  ${remote}` : signInHint)
})
serveSockets(server)
