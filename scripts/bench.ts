// How fast the app is on a processor slowed down four times, compared with the smallest page that Vue and Vant can make.
// Times differ from machine to machine and from hour to hour; their ratios hardly do.
import type { CDPSession, Locator, Page } from '@playwright/test'
import { closeBrowser, firstPaint, slowDown, visit } from './bench/phone.ts'
import { serveSite, site } from './bench/site.ts'

const runs = 15
const taps = 50
/** The app ignores taps on what has just appeared. */
const timeToSee = 500
const cards = 10_000
const [fewQuestions, manyQuestions] = [20, 500]
const [fewPosts, manyPosts] = [20, 1000]

const share = (values: number[], part: number) => values.toSorted((a, b) => a - b)[Math.floor(values.length * part)]!
const median = (values: number[]) => share(values, 0.5)

const openHome = () =>
  visit('/', async (page) => {
    // index.html shows the entries before the app runs; the app then draws them in `main`, ready for a tap.
    const seen = await page.evaluate(() => shown('nav li'))
    const ready = await page.evaluate(() => shown('main nav li'))
    const scripts = await page.evaluate((time) => {
      const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      return files
        .filter(({ name, startTime }) => name.endsWith('.js') && startTime < time)
        .reduce((sum, { encodedBodySize }) => sum + encodedBodySize!, 0)
    }, ready)
    return { paint: await firstPaint(page), seen, ready, scripts }
  })

/** The time from a tap until the element that it brings is on the screen. */
async function tapTime(target: Locator, brings: string) {
  const time = target.page().evaluate(async (brings) => {
    const tapped = new Promise<number>((resolve) =>
      addEventListener('click', ({ timeStamp }) => resolve(timeStamp), { capture: true, once: true }),
    )
    return (await shown(brings)) - (await tapped)
  }, brings)
  await target.tap()
  return time
}

const tapThrough = () =>
  visit('/#/form/0', async (page) => {
    const times: number[] = []
    for (let n = 1; n <= taps; n++) {
      times.push(await tapTime(page.locator('main:not([inert]) .van-cell').first(), `#form-${n}`))
      await page.waitForTimeout(timeToSee)
    }
    return times
  })

/** Opens home twice, and in between a page that has not been prefetched yet. */
const openOnSlowNetwork = () =>
  visit(
    '/',
    async (page) => {
      const ready = () => page.evaluate(() => shown('main nav li'))
      const first = await ready()
      const tap = await tapTime(page.getByRole('link', { name: '找企业' }), 'main article')
      await page.goto(`${site}/`, { waitUntil: 'commit' })
      return { first, tap, second: await ready() }
    },
    true,
  )

/** Opens a practice with `count` questions, answers the first one, and opens the page with the correct answers. */
const practise = (count: number) =>
  visit('/#/pages/exam/search/index', async (page) => {
    await page.locator('main form').waitFor()
    await page.evaluate((count) => {
      const options = ['A', 'B', 'C', 'D'].map((serial) => ({ serial, content: `选项${serial}`, ynRight: 0 }))
      const questions = Array.from({ length: count }, (_, id) => ({ id, type: 0, name: `第${id}题`, options }))
      const practice = JSON.stringify({ code: 200, data: { id: '1', questions } })
      const analysis = JSON.stringify({ code: 200, data: questions })
      globalThis.fetch = async (path) => new Response(String(path).includes('analysis') ? analysis : practice)
    }, count)
    const open = (address: string, brings: string) =>
      page.evaluate(
        async ([address, brings]) => {
          const start = performance.now()
          location.hash = address
          return (await shown(brings)) - start
        },
        [`#/pages/exam/test/practice/${address}`, brings] as const,
      )
    const opened = await open('brushTest', '.question-slide')
    await page.waitForTimeout(timeToSee)
    return {
      opened,
      ticked: await tapTime(page.getByRole('radio').first(), '.question-slide .ticked'),
      // The practice shows the answer of its first question, too.
      read: await open('analysisTest?timesId=1', 'main:nth-of-type(3) .question-slide section'),
    }
  })

type Practice = Awaited<ReturnType<typeof practise>>

/** Scrolls to the last row, then back for `count` frames. */
async function scroll(page: Page, devtools: CDPSession, last: string, count: number) {
  const layer = page.locator('main:not([inert])')
  await slowDown(devtools, 1)
  await layer.evaluate(async (layer, last) => {
    while (!layer.textContent.includes(last)) {
      layer.scrollTo(0, layer.scrollHeight)
      await new Promise(requestAnimationFrame)
    }
  }, last)
  await slowDown(devtools)
  const frames = await layer.evaluate(async (layer, count) => {
    const times: number[] = []
    for (let frame = 0; frame < count; frame++) {
      layer.scrollBy(0, -50)
      times.push(await new Promise(requestAnimationFrame))
    }
    return times.slice(1).map((time, i) => time - times[i]!)
  }, count)
  await devtools.send('HeapProfiler.collectGarbage')
  const { usedSize, embedderHeapUsedSize } = await devtools.send('Runtime.getHeapUsage')
  return { frames, memory: usedSize + embedderHeapUsedSize }
}

const scrollCards = (size: number) =>
  visit(`/#/examples?name=lists&total=${cards}&size=${size}`, (page, devtools) =>
    scroll(page, devtools, ` ${cards} 号`, 600),
  )

/** A feed of posts with three pictures each. */
const scrollPosts = (total: number) =>
  visit('/#/pages/exam/search/index', async (page, devtools) => {
    await page.locator('main form').waitFor()
    await page.evaluate(async (total) => {
      const url = ['site', 'steel', 'bridge'].map((name) => `/static/seed/work-${name}.jpg`).join()
      globalThis.fetch = async (path) => {
        const start = (Number(/current=(\d+)/.exec(String(path))?.[1]) - 1) * 10
        const records = Array.from({ length: 10 }, (_, i) => ({
          id: `${start + i}`,
          title: `第${start + i + 1}条`,
          url,
        }))
        return new Response(JSON.stringify({ code: 200, data: { records, pages: total / 10 } }))
      }
      location.hash = '#/pages/WorkplaceShow/home/index'
      await shown('main article')
    }, total)
    return scroll(page, devtools, `第${total}条`, 100)
  })

const stop = await serveSite(taps + 1)
const smallest: number[] = []
const home: Awaited<ReturnType<typeof openHome>>[] = []
let tapTimes: number[] = []
for (let run = 0; run < runs; run++) {
  smallest.push(await visit('/smallest/', firstPaint))
  home.push(await openHome())
  // The processor's speed varies, so that compared measurements alternate.
  if (run === runs >> 1) tapTimes = await tapThrough()
}
const papers = { few: [] as Practice[], many: [] as Practice[] }
for (let run = 0; run < 5; run++) {
  papers.few.push(await practise(fewQuestions))
  papers.many.push(await practise(manyQuestions))
}
const slowSmallest: number[] = []
const slowHome: Awaited<ReturnType<typeof openOnSlowNetwork>>[] = []
for (let run = 0; run < 5; run++) {
  slowSmallest.push(await visit('/smallest/', firstPaint, true))
  slowHome.push(await openOnSlowNetwork())
}
const list = await scrollCards(20)
const flat = await scrollCards(cards)
const shortFeed = await scrollPosts(fewPosts)
const longFeed = await scrollPosts(manyPosts)
await closeBrowser()
stop()

const ratio = (values: number[], to = smallest) => `${(median(values) / median(to)).toFixed(2)} ×`
const slowRatio = (what: keyof (typeof slowHome)[number]) =>
  ratio(
    slowHome.map((run) => run[what]),
    slowSmallest,
  )
const slowFrame = ({ frames }: typeof list) => `${share(frames, 0.95).toFixed()} ms`
const times = (runs: Practice[], what: keyof Practice) => `${median(runs.map((run) => run[what])).toFixed()} ms`
const memory = ({ memory }: typeof list) => `${(memory / 1e6).toFixed()} MB`
const scripts = median(home.map(({ scripts }) => scripts))
console.log(`
First paint of the smallest page   ${median(smallest).toFixed()} ms; compared with it:
Home's first paint                 ${ratio(home.map(({ paint }) => paint))}
Home's entries are visible         ${ratio(home.map(({ seen }) => seen))}
Home's entries take taps           ${ratio(home.map(({ ready }) => ready))}, after ${(scripts / 1000).toFixed()} KB of JavaScript (compressed)
A tap shows the next page          ${ratio(tapTimes)}

The smallest page on slow 4G       ${median(slowSmallest).toFixed()} ms; compared with it:
Home takes taps at the first visit ${slowRatio('first')}
At the second visit                ${slowRatio('second')}
A tap on a page not yet fetched    ${slowRatio('tap')}

A practice of ${manyQuestions} questions opens  ${times(papers.many, 'opened')}; of ${fewQuestions}: ${times(papers.few, 'opened')}
A tap selects an answer            ${times(papers.many, 'ticked')}; of ${fewQuestions}: ${times(papers.few, 'ticked')}
It opens with correct answers      ${times(papers.many, 'read')}; of ${fewQuestions}: ${times(papers.few, 'read')}

Scrolling ${cards} cards              95% of the frames take up to ${slowFrame(list)}, ${memory(list)}
The same loaded as one page        ${slowFrame(flat)}, ${memory(flat)}
Scrolling ${manyPosts} posts with photos   ${slowFrame(longFeed)}, ${memory(longFeed)}; ${fewPosts} posts: ${slowFrame(shortFeed)}, ${memory(shortFeed)}
`)
