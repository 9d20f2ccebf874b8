import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { build, type Plugin } from 'vite'

const folder = resolve('node_modules/.bench')
const port = process.env.PORT ?? '8112'
export const site = `http://localhost:${port}`

/** Adds copies of `form.vue` to the app, each a page with its own file. */
function formPages(count: number): Plugin {
  const pages = Array.from({ length: count }, (_, n) => `/form/${n}.vue`)
  const entry = (file: string) =>
    `files['.${file}'] = () => import('${file}'); titles.set('${file.slice(1, -'.vue'.length)}', 'Form')`
  const table = pages.map(entry).join('\n')
  return {
    name: 'form-pages',
    enforce: 'pre',
    resolveId: (id) => (pages.includes(id) ? id : undefined),
    load: (id) => (pages.includes(id) ? readFileSync('scripts/bench/form.vue', 'utf8') : undefined),
    transform: (code, id) => (id.endsWith('/src/pageFiles.ts') ? `${code}\n${table}` : undefined),
  }
}

/** Builds and serves the app and, at /smallest/, the smallest page that Vue and Vant can make. */
export async function serveSite(forms: number) {
  await build({ logLevel: 'error', plugins: [formPages(forms)], build: { outDir: `${folder}/dist` } })
  await build({
    logLevel: 'error',
    root: 'scripts/bench/smallest',
    base: '/smallest/',
    define: { __VUE_OPTIONS_API__: 'false', __VUE_PROD_DEVTOOLS__: 'false' },
    build: { outDir: `${folder}/dist/smallest`, emptyOutDir: true },
  })

  const service = spawn(process.execPath, [resolve('service/index.ts')], {
    cwd: folder,
    env: { PORT: port },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  process.once('exit', () => service.kill())
  // It has said why, such as a port in use.
  service.once('exit', (code) => code && process.exit(code))
  await once(service.stdout, 'data')
  return () => service.kill()
}
