import { serveStatic } from '@hono/node-server/serve-static'
import { fileURLToPath } from 'node:url'
import { app } from '../../kit.ts'

const address = '/api/files/documents/'

/** Of its videos the storage draws stills, also of those that somebody sent. */
app.use('/api/files/*', async (context, next) =>
  context.req.query('x-oss-process') ? context.redirect('/static/seed/work-bridge.jpg') : next(),
)

/** `service/files/`: one small document of each kind, for the records that offer some. */
app.use(
  `${address}*`,
  serveStatic({
    root: fileURLToPath(new URL('../../files', import.meta.url)),
    rewriteRequestPath: (path) => path.slice(address.length - 1),
    // iPhones play a stream only under its own name.
    onFound(path, context) {
      if (path.endsWith('.m3u8')) context.header('content-type', 'application/vnd.apple.mpegurl')
    },
  }),
)
