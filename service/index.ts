import { serve, type HttpBindings } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { etag } from 'hono/etag'
import type { IncomingMessage } from 'node:http'
import { port, settings } from '../scripts/settings.ts'
import { app, hasSocket, hint, serveSockets } from './backend.ts'

const site = new Hono<{ Bindings: HttpBindings }>()
site.use('/api/*', compress())
site.all('/api/*', ({ req, env }) => app.fetch(req.raw, env))

// Built files have a hash in their names. Pictures are shown from the cache and updated in the background; index.html,
// which refers to all other files, is always revalidated.
const cacheControl: Record<string, string> = {
  assets: 'public, max-age=31536000, immutable',
  static: 'public, max-age=86400, stale-while-revalidate=31536000',
}
site.use(async (context, next) => {
  await next()
  if (context.res.ok) context.header('cache-control', cacheControl[context.req.path.split('/')[1]!] ?? 'no-cache')
  // Prevents clickjacking by other sites.
  context.header('content-security-policy', ["frame-ancestors 'self'", settings.VITE_HOST_APP].join(' '))
})
site.use('/', etag())
site.use(serveStatic({ root: 'dist', precompressed: true }))

// Requests for other protocols, such as those of `curl --http2`, are answered in HTTP/1.1.
const shouldUpgradeCallback = ({ headers, url = '' }: IncomingMessage) =>
  headers.upgrade?.toLowerCase() === 'websocket' && hasSocket(url)

const serverOptions = {
  shouldUpgradeCallback,
  /** Enough for a video on a weak line. */
  requestTimeout: 3_600_000,
  /** Longer than that of servers in front, such as nginx: they would send a call on a line that closes just then. */
  keepAliveTimeout: 90_000,
}

const server = serve({ fetch: site.fetch, port, serverOptions }, () => {
  console.log(`Kestova  http://localhost:${port}`)
  console.log(hint)
})
server.on('error', ({ code, message }: NodeJS.ErrnoException) => {
  console.error(code === 'EADDRINUSE' ? `Port ${port} is in use: choose another, as in PORT=${port + 1}` : message)
  process.exit(1)
})
serveSockets(server)
