import { serveStatic } from '@hono/node-server/serve-static'
import { fileURLToPath } from 'node:url'
import { app } from '../../kit.ts'

const address = '/api/files/documents/'

/** Any file can be asked for as a still picture, as the real storage offers for videos. */
app.use('/api/files/*', async (context, next) =>
  context.req.query('x-oss-process') ? context.redirect('/static/seed/work-bridge.jpg') : next(),
)

/** Sample documents of each type, from `service/files/`. */
app.use(
  `${address}*`,
  serveStatic({
    root: fileURLToPath(new URL('../../files', import.meta.url)),
    rewriteRequestPath: (path) => path.slice(address.length - 1),
    // iPhones only play a stream with the right content type.
    onFound(path, context) {
      if (path.endsWith('.m3u8')) context.header('content-type', 'application/vnd.apple.mpegurl')
    },
  }),
)
