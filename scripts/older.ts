// Runs browser tests in the engines of older phones, Chromium 90 and Safari 16, after `npm run build`:
//   npx node scripts/older.ts [chromium|safari] [arguments for Playwright, such as: wallet --workers=2]
// Without arguments for Playwright it runs the tests tagged "@older".
import { spawn } from 'node:child_process'
import { installOlderEngines } from './browser.ts'

const args = process.argv.slice(2)
const all = ['chromium', 'safari']
const engines = all.includes(args[0]!) ? [args.shift()!] : all
const installed = await installOlderEngines()
const port = Number(process.env.TEST_PORT ?? 8111)

/** The engines run in parallel, so each prints its output at its end. */
const run = (engine: string, i: number) =>
  new Promise<boolean>((resolve) => {
    const chosen = args.length ? args : ['--grep=@older']
    const cli = 'node_modules/.older/node_modules/@playwright/test/cli.js'
    const config = ['-c', 'playwright.older.config.ts', '--tsconfig', `tests/older/${engine}.json`]
    const report = { PLAYWRIGHT_JSON_OUTPUT_NAME: `test-results/${engine}.json` }
    const env = { ...process.env, ...report, ENGINE: engine, TEST_PORT: String(port + 1 + i) }
    const tests = spawn(process.execPath, [cli, 'test', ...config, '--reporter=list,json', ...chosen], { env })
    let output = ''
    for (const stream of [tests.stdout, tests.stderr]) stream.on('data', (part) => (output += part))
    tests.on('close', (exitCode) => {
      console.log(`\nOlder phones: ${engine}\n${output}`)
      resolve(!exitCode)
    })
  })

const missing = engines.filter((engine) => !installed.includes(engine))
if (missing.length) console.log(`\nSkipped, not available on this machine: older ${missing.join(' and ')}`)
const passed = await Promise.all(engines.filter((engine) => installed.includes(engine)).map(run))
if (passed.includes(false)) process.exitCode = 1
