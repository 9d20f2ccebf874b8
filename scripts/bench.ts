// How fast the app is on a processor slowed down four times, compared with the smallest page that Vue and Vant can make.
// Times differ from machine to machine and from hour to hour; their ratios hardly do.
import type { CDPSession, Locator, Page } from '@playwright/test'
import { firstPaint, slowed, switchOff, visit } from './bench/phone.ts'
import { serveSite, site } from './bench/site.ts'

const runs = 15
const taps = 50
const cards = 10_000
const [fewQuestions, manyQuestions] = [20, 500]
const [fewPosts, manyPosts] = [20, 1000]

const share = (values: number[], part: number) => values.toSorted((a, b) => a - b)[Math.floor(values.length * part)]!
const median = (values: number[]) => share(values, 0.5)

const openHome = () =>
  visit('/', async (page) => {
    // Entries are seen before the app runs, and drawn again by the app, ready for a tap.
    const seen = await page.evaluate(() => shown('nav li'))
    const ready = await page.evaluate(() => shown('main nav li'))
    const scripts = await page.evaluate((time) => {
      const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      return files
        .filter(({ name, startTime }) => name.endsWith('.js') && startTime < time)
        .reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0)
    }, ready)
    return { paint: await firstPaint(page), seen, ready, scripts }
  })

/** From a tap until what it brings has been drawn. */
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
      // The app takes a tap from those only who can have seen what it is on.
      await page.waitForTimeout(500)
    }
    return times
  })

/** Home twice, and in between a page of which nothing had come, for the line was not idle yet. */
const openWeakly = () =>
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

/** Opens a practice of so many questions, ticks the first one, and opens them once more with their answers. */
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
    return {
      opened: await open('brushTest', '.question-slide'),
      ticked: await tapTime(page.getByRole('radio').first(), '.question-slide .ticked'),
      read: await open('analysisTest?timesId=1', '.question-slide section'),
    }
  })

type Practice = Awaited<ReturnType<typeof practise>>

/** Scrolls to the last row, then quickly back for so many frames. */
async function scroll(page: Page, devtools: CDPSession, last: string, count: number) {
  const layer = page.locator('main:not([inert])')
  await slowed(devtools, 1)
  await layer.evaluate(async (layer, last) => {
    while (!layer.textContent.includes(last)) {
      layer.scrollTo(0, layer.scrollHeight)
      await new Promise(requestAnimationFrame)
    }
  }, last)
  await slowed(devtools)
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

/** A feed of so many posts, each with three pictures. */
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
const floor: number[] = []
const home: Awaited<ReturnType<typeof openHome>>[] = []
let tapTimes: number[] = []
for (let run = 0; run < runs; run++) {
  floor.push(await visit('/floor/', firstPaint))
  home.push(await openHome())
  // The processor's pace changes, so that what is compared is measured side by side.
  if (run === runs >> 1) tapTimes = await tapThrough()
}
const papers = { few: [] as Practice[], many: [] as Practice[] }
for (let run = 0; run < 5; run++) {
  papers.few.push(await practise(fewQuestions))
  papers.many.push(await practise(manyQuestions))
}
const weakFloor: number[] = []
const weak: Awaited<ReturnType<typeof openWeakly>>[] = []
for (let run = 0; run < 5; run++) {
  weakFloor.push(await visit('/floor/', firstPaint, true))
  weak.push(await openWeakly())
}
const list = await scrollCards(20)
const flat = await scrollCards(cards)
const shortFeed = await scrollPosts(fewPosts)
const longFeed = await scrollPosts(manyPosts)
await switchOff()
stop()

const smallest = median(floor)
const ratio = (values: number[], floor = smallest) => `${(median(values) / floor).toFixed(2)} ×`
const smallestWeak = median(weakFloor)
const slowFrame = ({ frames }: typeof list) => `${share(frames, 0.95).toFixed()} ms`
const times = (runs: Practice[], what: keyof Practice) => `${median(runs.map((run) => run[what])).toFixed()} ms`
const memory = ({ memory }: typeof list) => `${(memory / 1e6).toFixed()} MB`
const scripts = median(home.map(({ scripts }) => scripts))
console.log(`
The smallest page's first paint    ${smallest.toFixed()} ms; against it:
Home's first paint                 ${ratio(home.map(({ paint }) => paint))}
Home's entries                     ${ratio(home.map(({ seen }) => seen))}
The same, ready for a tap          ${ratio(home.map(({ ready }) => ready))}, after ${(scripts / 1000).toFixed()} KB of JavaScript (compressed)
A tap shows the next page          ${ratio(tapTimes)}

The smallest page on a weak line   ${smallestWeak.toFixed()} ms; against it:
Home, ready at the first visit     ${ratio(
  weak.map(({ first }) => first),
  smallestWeak,
)}
The same at the second visit       ${ratio(
  weak.map(({ second }) => second),
  smallestWeak,
)}
A tap on a page never fetched      ${ratio(
  weak.map(({ tap }) => tap),
  smallestWeak,
)}

${manyQuestions} questions open                ${times(papers.many, 'opened')}, against ${times(papers.few, 'opened')} for ${fewQuestions}
A tap ticks an answer of theirs    ${times(papers.many, 'ticked')}, against ${times(papers.few, 'ticked')}
The same, read with their answers  ${times(papers.many, 'read')}, against ${times(papers.few, 'read')}

${cards} cards, scrolled             95% of the frames within ${slowFrame(list)}, ${memory(list)}
The same in one flat list          ${slowFrame(flat)}, ${memory(flat)}
${manyPosts} posts with pictures           ${slowFrame(longFeed)}, ${memory(longFeed)}, against ${slowFrame(shortFeed)}, ${memory(shortFeed)} for ${fewPosts}
`)
