import { spawn } from 'node:child_process'
import { resolve } from 'node:path'
import { build, type Plugin } from 'vite'

const folder = resolve('node_modules/.bench')
const port = process.env.PORT ?? '8100'
export const site = `http://localhost:${port}`
export const builtFile = (path: string) => `${folder}/dist${path}`

/** `form.vue` as so many pages of the app, each with code of its own. */
const formPages = (count: number): Plugin => ({
  name: 'form-pages',
  enforce: 'pre',
  transform(code, id) {
    if (!id.endsWith('/src/pageFiles.ts')) return
    // `v` is a query under which the kit's components are found too.
    const line = (_: unknown, n: number) => `files['./bench/${n}.vue'] = () => import('/scripts/bench/form.vue?v=${n}')`
    return [code, ...Array.from({ length: count }, line)].join('\n')
  },
})

/** Builds the app and, at /floor/, the smallest page that its framework and kit can make; serves both. */
export async function serveSite(forms: number) {
  await build({ logLevel: 'error', plugins: [formPages(forms)], build: { outDir: builtFile('') } })
  await build({
    logLevel: 'error',
    root: 'scripts/bench/floor',
    base: '/floor/',
    define: { __VUE_OPTIONS_API__: 'false', __VUE_PROD_DEVTOOLS__: 'false' },
    build: { outDir: builtFile('/floor'), emptyOutDir: true },
  })

  const service = spawn(process.execPath, [resolve('service/index.ts')], {
    cwd: folder,
    env: { ...process.env, PORT: port },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  await new Promise((ready) => service.stdout.once('data', ready))
  return () => service.kill()
}
