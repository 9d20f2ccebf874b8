// How quick the app is, on a processor slowed four times, beside the smallest page that its framework and kit can
// make. Times differ from machine to machine and from hour to hour; their ratios hardly do.
import { chromium, type Page } from '@playwright/test'
import { spawn } from 'node:child_process'
import { appendFileSync, cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { gzipSync } from 'node:zlib'
import { build } from 'vite'
import { bringBrowser, browserPath } from './browser.ts'

const runs = 15
const forms = 50
const base = `http://localhost:${process.env.PORT ?? 8100}`

/** A copy of the app with the files of `bench/` as further pages, and the smallest page beside it. */
async function buildCopy() {
  const folder = mkdtempSync(join(tmpdir(), 'bench-'))
  const left = ['.git', 'dist', 'node_modules', 'test-results', 'android', 'ios']
  cpSync('.', folder, { recursive: true, filter: (file) => !left.includes(file) })
  symlinkSync(resolve('node_modules'), join(folder, 'node_modules'))
  process.chdir(folder)

  cpSync('scripts/bench', 'src/pages/bench', { recursive: true })
  const form = readFileSync('scripts/bench/form.vue', 'utf8')
  for (let n = 1; n <= forms; n++) writeFileSync(`src/pages/bench/form${n}.vue`, form.replace('NUMBER', String(n)))
  appendFileSync(
    'src/pages.ts',
    `for (const file in import.meta.glob('./pages/bench/*.vue')) pageTitles[file.slice(2, -4)] = 'Bench'`,
  )

  await build({ logLevel: 'warn' })
  await build({
    root: 'scripts/bench/floor',
    base: '/floor/',
    define: { __VUE_OPTIONS_API__: 'false', __VUE_PROD_DEVTOOLS__: 'false' },
    build: { outDir: resolve('dist/floor'), emptyOutDir: true },
    logLevel: 'warn',
  })
}

const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!

declare global {
  /** The time at which the frame that first shows the element has been drawn. */
  var shown: (selector: string) => Promise<number>
  /** The same for the element that the visit is for, looked for from the start. */
  var first: Promise<number>
}

await buildCopy()
bringBrowser()
const service = spawn(process.execPath, ['service/index.ts'], { stdio: ['ignore', 'pipe', 'inherit'] })
await new Promise((ready) => service.stdout.once('data', ready))
const browser = await chromium.launch({ executablePath: browserPath(), args: ['--disable-background-networking'] })

/** Opens an address on a phone that holds nothing of the app yet. */
async function visit<T>(address: string, selector: string, measure: (page: Page) => Promise<T>): Promise<T> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true })
  const page = await context.newPage()
  await page.addInitScript((selector) => {
    localStorage.launchFlag = 'true'
    globalThis.shown = (selector) =>
      new Promise((resolve) => {
        const look = () =>
          document.querySelector(selector)?.checkVisibility()
            ? scheduler.postTask(() => resolve(performance.now()), { priority: 'user-blocking' })
            : requestAnimationFrame(look)
        requestAnimationFrame(look)
      })
    globalThis.first = shown(selector)
  }, selector)
  await (await context.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await page.goto(base + address, { waitUntil: 'commit' })
  const measured = await measure(page)
  await context.close()
  return measured
}

const firstPaint = (page: Page) =>
  page.evaluate(async () => {
    const paint = () => performance.getEntriesByName('first-contentful-paint')[0]
    while (!paint()) await new Promise(requestAnimationFrame)
    return paint()!.startTime
  })

const floor: number[] = []
const paint: number[] = []
const entries: number[] = []
const usable: number[] = []
let scripts: string[] = []
for (let run = 0; run < runs; run++) {
  floor.push(await visit('/floor/', 'button', firstPaint))
  await visit('/', 'nav li', async (page) => {
    entries.push(await page.evaluate(() => first))
    const time = await page.evaluate(() => shown('main nav li'))
    usable.push(time)
    paint.push(await firstPaint(page))
    scripts = await page.evaluate(
      (time) =>
        performance
          .getEntriesByType('resource')
          .filter(({ name, startTime }) => name.endsWith('.js') && startTime < time)
          .map(({ name }) => new URL(name).pathname),
      time,
    )
  })
}

const tap = await visit('/#/pages/bench/start', '.bench-start', async (page) => {
  const times: number[] = []
  for (let n = 1; n <= forms; n++) {
    const time = page.evaluate(async () => {
      const tapped = new Promise<number>((resolve) =>
        addEventListener('click', ({ timeStamp }) => resolve(timeStamp), { capture: true, once: true }),
      )
      return (await shown('main:not([inert]) form')) - (await tapped)
    })
    await page.getByText(`Form ${n}`, { exact: true }).tap()
    times.push(await time)
    await page.goBack()
    await page.evaluate(() => shown('main:not([inert]) .bench-start'))
  }
  return times
})

await browser.close()
service.kill()

const bytes = scripts.map((file) => gzipSync(readFileSync(`dist/${file}`)).length)
rmSync(process.cwd(), { recursive: true })

const smallest = median(floor)
const ratio = (values: number[]) => `${(median(values) / smallest).toFixed(2)} ×`
console.log(`
The smallest page's first paint   ${smallest.toFixed()} ms; against it:
Home's first paint                ${ratio(paint)}
Home's entries                    ${ratio(entries)}
The whole home                    ${ratio(usable)}, after ${(bytes.reduce((sum, size) => sum + size, 0) / 1000).toFixed()} KB of JavaScript (gzip)
A tap shows the next page         ${ratio(tap)}
`)
