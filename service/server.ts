import { getRequestListener } from '@hono/node-server'
import { readdir } from 'node:fs/promises'
import { app } from './kit.ts'

for (const file of await readdir(new URL('areas', import.meta.url)))
  if (/^\w+\.ts$/.test(file)) await import(`./areas/${file.slice(0, -3)}.ts`)

export { app }
export { serveSockets } from './sockets.ts'
export const requestListener = getRequestListener(app.fetch)
