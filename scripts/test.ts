// Everything that must hold before a change lands. Ends with one line that sums all test runners.
import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { bringBrowser, bringOlderEngines } from './browser.ts'
import { samples } from './settings.ts'

// What somebody set for a real service holds for no test.
Object.assign(process.env, samples)

const results = 'test-results'
rmSync(results, { recursive: true, force: true })
mkdirSync(results)

const run = (command: string, env = {}) =>
  spawnSync(command, { shell: true, stdio: 'inherit', env: { ...process.env, ...env } }).status === 0

const report = (file: string) => {
  try {
    return JSON.parse(readFileSync(`${results}/${file}`, 'utf8'))
  } catch {
    return undefined // the runner did not come as far as its report
  }
}

bringBrowser()
const olderEngines = bringOlderEngines()
const checked = run('npm run check')
const built = run('npm run build')

const units = `${results}/units.json`
run(`vitest run --reporter=default --reporter=json --outputFile.json=${units}`)
const unit = report('units.json') ?? { numPassedTests: 0, numFailedTests: 1 }

if (built) {
  run('playwright test --reporter=list,json', { PLAYWRIGHT_JSON_OUTPUT_NAME: `${results}/walks.json` })
  run('node scripts/older.ts')
}
const walks = ['walks', ...olderEngines].map(
  (file) => report(`${file}.json`)?.stats ?? { expected: 0, flaky: 0, unexpected: 1 },
)

const passed = walks.reduce((sum, { expected, flaky }) => sum + expected + flaky, unit.numPassedTests)
const failed = walks.reduce((sum, { unexpected }) => sum + unexpected, unit.numFailedTests)
if (!checked) console.log('\nTypes, lint or formatting: see above')
console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = checked && built && !failed ? 0 : 1
