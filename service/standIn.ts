import { readdir } from 'node:fs/promises'
import { app } from './kit.ts'

for (const file of await readdir(new URL('areas', import.meta.url), { recursive: true }))
  if (file.endsWith('.ts') && !file.endsWith('.test.ts')) await import(/* @vite-ignore */ `./areas/${file}`)

export { app }
export { signInHint as hint } from './accounts.ts'
export { hasSocket, serveSockets } from './sockets.ts'
