import { spawn } from 'node:child_process'
import { cpSync, rmSync } from 'node:fs'
import { resolve } from 'node:path'
import { build, type Plugin } from 'vite'

const folder = 'test-results/bench'
const port = '8112'
export const site = `http://localhost:${port}`
export const builtFile = (path: string) => resolve(folder, `dist${path}`)

/** `form.vue` as so many pages of the app, each with code of its own. */
function formPages(count: number): Plugin {
  rmSync(folder, { recursive: true, force: true })
  for (let n = 0; n < count; n++) cpSync('scripts/bench/form.vue', `${folder}/form/${n}.vue`)
  const table = `
    for (const [file, load] of Object.entries(import.meta.glob('/${folder}/form/*.vue')))
      files[file.replace('/${folder}', '.')] = load`
  return {
    name: 'form-pages',
    enforce: 'pre',
    transform: (code, id) => (id.endsWith('/src/pageFiles.ts') ? code + table : undefined),
  }
}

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
