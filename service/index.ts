import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { etag } from 'hono/etag'
import type { IncomingMessage } from 'node:http'
import { port, settings } from '../scripts/settings.ts'
import { app, hasSocket, hint, serveSockets } from './backend.ts'

const site = new Hono()
site.use('/api/*', compress())
site.all('/api/*', ({ req }) => app.fetch(req.raw))

// Built files carry a hash in their names. A picture is shown as it is known, and looked after for the next time; the
// page that names all others is asked for each time.
const kept: Record<string, string> = {
  assets: 'public, max-age=31536000, immutable',
  static: 'public, max-age=86400, stale-while-revalidate=31536000',
}
site.use(async (context, next) => {
  await next()
  if (context.res.ok) context.header('cache-control', kept[context.req.path.split('/')[1]!] ?? 'no-cache')
  // A page of somebody else's could lay the app under its own buttons.
  context.header('content-security-policy', ["frame-ancestors 'self'", settings.VITE_HOST_APP].join(' '))
})
site.use('/', etag())
site.use(serveStatic({ root: 'dist', precompressed: true }))

// Who asks for any other protocol, as `curl --http2` does, is answered in this one.
const shouldUpgradeCallback = ({ headers, url = '' }: IncomingMessage) =>
  headers.upgrade?.toLowerCase() === 'websocket' && hasSocket(url)

const server = serve({ fetch: site.fetch, port, serverOptions: { shouldUpgradeCallback } }, () => {
  console.log(`Kestova  http://localhost:${port}`)
  console.log(hint)
})
server.on('error', ({ code, message }: NodeJS.ErrnoException) => {
  console.error(code === 'EADDRINUSE' ? `Port ${port} is in use: choose another, as in PORT=${port + 1}` : message)
  process.exit(1)
})
serveSockets(server)
