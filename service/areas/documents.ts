import { serveStatic } from '@hono/node-server/serve-static'
import { app } from '../kit.ts'

const address = '/api/files/documents/'

/** `service/files/`: one small document of each kind, for the records that offer some. */
app.use(
  `${address}*`,
  serveStatic({ root: 'service/files', rewriteRequestPath: (path) => path.slice(address.length - 1) }),
)
