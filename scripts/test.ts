// Everything that must hold before a change lands. Ends with one line that sums both test runners.
import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { bringBrowser } from './browser.ts'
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
const checked = run('npm run check')
const built = run('npm run build')

const units = `${results}/units.json`
run(`vitest run --reporter=default --reporter=json --outputFile.json=${units}`)
const unit = report('units.json') ?? { numPassedTests: 0, numFailedTests: 1 }

if (built) run('playwright test --reporter=list,json', { PLAYWRIGHT_JSON_OUTPUT_NAME: `${results}/walks.json` })
const walk = report('walks.json')?.stats ?? { expected: 0, flaky: 0, unexpected: 1 }

const passed = unit.numPassedTests + walk.expected + walk.flaky
const failed = unit.numFailedTests + walk.unexpected
if (!checked) console.log('\nTypes, lint or formatting: see above')
console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = checked && built && !failed ? 0 : 1
