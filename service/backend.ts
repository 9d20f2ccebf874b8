import { getRequestListener } from '@hono/node-server'
import { service } from '../scripts/settings.ts'

/** What answers the app: the service that the settings name, or else the stand-in. */
export const { app, hasSocket, serveSockets, hint } = await (service ? import('./remote.ts') : import('./server.ts'))
export const requestListener = getRequestListener(app.fetch)
