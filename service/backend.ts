import { getRequestListener } from '@hono/node-server'
import { service } from '../scripts/settings.ts'

/** The real service, if one is set, otherwise the stand-in. */
export const { app, hasSocket, serveSockets, hint } = await (service ? import('./remote.ts') : import('./standIn.ts'))
export const requestListener = getRequestListener(app.fetch)
