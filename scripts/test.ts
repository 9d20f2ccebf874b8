// Runs all checks and tests, and ends with one line that sums up all test runners.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { ensureBrowser, installOlderEngines } from './browser.ts'
import { samples } from './settings.ts'

// Tests ignore the developer's own settings for a real service.
Object.assign(process.env, samples)

const results = 'test-results'
rmSync(results, { recursive: true, force: true })
mkdirSync(results)

async function run(command: string, env = {}) {
  const [exitCode] = await once(
    spawn(command, { shell: true, stdio: 'inherit', env: { ...process.env, ...env } }),
    'close',
  )
  return exitCode === 0
}

const report = (file: string) => {
  try {
    return JSON.parse(readFileSync(`${results}/${file}`, 'utf8'))
  } catch {
    return undefined // the runner crashed before it wrote its report
  }
}

// On a new machine, what follows needs no browser for a minute.
const browser = ensureBrowser()
const installing = browser.then(installOlderEngines)
const checks = run('npm run check')
const built = await run('npm run build')

const units = `${results}/units.json`
await run(`vitest run --reporter=default --reporter=json --outputFile.json=${units}`)
const unit = report('units.json') ?? { numPassedTests: 0, numFailedTests: 1 }

const checksPassed = await checks
const hasBrowser = await browser
if (built) {
  if (hasBrowser)
    await run('playwright test --reporter=list,json', { PLAYWRIGHT_JSON_OUTPUT_NAME: `${results}/walks.json` })
  await installing
  await run('node scripts/older.ts')
}
const walks = ['walks', ...(await installing)].map(
  (file) => report(`${file}.json`) ?? { stats: { expected: 0, flaky: 0, unexpected: 1 }, errors: [] },
)

const passed = walks.reduce((sum, { stats }) => sum + stats.expected + stats.flaky, unit.numPassedTests)
// A runner that can't start its server has errors, but no tests.
const failed = walks.reduce((sum, { stats, errors }) => sum + stats.unexpected + errors.length, unit.numFailedTests)
if (!hasBrowser)
  console.log('\nBrowser tests need Chrome or Chromium: try `npx playwright install --with-deps chromium`')
if (!checksPassed) console.log('\n`npm run check` failed: see above')
console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = checksPassed && built && !failed ? 0 : 1
