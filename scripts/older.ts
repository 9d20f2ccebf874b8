// Walks the app as older phones have it, in Chromium of 2021 and in the engine of Safari 16, over what `npm run build` made:
//   npx node scripts/older.ts [chromium|safari] [what Playwright takes, as: wallet --workers=2]
// Without a word about which walks, those marked for older phones are taken.
import { spawn } from 'node:child_process'
import { bringOlderEngines } from './browser.ts'

const [first = '', ...rest] = process.argv.slice(2)
const all = ['chromium', 'safari']
const isNamed = all.includes(first)
const asked = isNamed ? [first] : all
const wanted = isNamed ? rest : process.argv.slice(2)
const had = bringOlderEngines()
const port = Number(process.env.TEST_PORT ?? 8111)

/** Side by side; each tells at its end. */
const walk = (engine: string, i: number) =>
  new Promise<boolean>((settle) => {
    const walks = wanted.length ? wanted : ['--grep=@older']
    const cli = 'node_modules/.older/node_modules/@playwright/test/cli.js'
    const config = ['-c', 'playwright.older.config.ts', '--tsconfig', `tests/older/${engine}.json`]
    const report = { PLAYWRIGHT_JSON_OUTPUT_NAME: `test-results/${engine}.json` }
    const env = { ...process.env, ...report, ENGINE: engine, TEST_PORT: String(port + 1 + i) }
    const walking = spawn(process.execPath, [cli, 'test', ...config, '--reporter=list,json', ...walks], { env })
    let told = ''
    for (const said of [walking.stdout, walking.stderr]) said.on('data', (part) => (told += part))
    walking.on('close', (fault) => {
      console.log(`\nOlder phones: ${engine}\n${told}`)
      settle(!fault)
    })
  })

const missing = asked.filter((engine) => !had.includes(engine))
if (missing.length) console.log(`\nNot to be had on this machine, so not walked: older ${missing.join(' and ')}`)
const held = await Promise.all(asked.filter((engine) => had.includes(engine)).map(walk))
if (held.includes(false)) process.exitCode = 1
