import { chromium, type CDPSession, type Page } from '@playwright/test'
import { ensureBrowser, browserPath } from '../browser.ts'
import { site } from './site.ts'

declare global {
  /** Resolves with the time once the element is on the screen. */
  var shown: (selector: string) => Promise<number>
}

await ensureBrowser()
const browser = await chromium.launch({ executablePath: browserPath(), args: ['--disable-background-networking'] })
export const closeBrowser = () => browser.close()

export const slowDown = (devtools: CDPSession, rate = 4) => devtools.send('Emulation.setCPUThrottlingRate', { rate })

/** Slow 4G, as in page audits. */
const slowNetwork = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 90_000 }

/** Opens an address on a slow phone with an empty cache. */
export async function visit<T>(
  address: string,
  measure: (page: Page, devtools: CDPSession) => Promise<T>,
  isSlowNetwork = false,
): Promise<T> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true })
  const page = await context.newPage()
  await page.addInitScript(() => {
    localStorage.launchFlag = 'true'
    globalThis.shown = async (selector) => {
      while (!document.querySelector(selector)?.checkVisibility()) await new Promise(requestAnimationFrame)
      return scheduler!.postTask!(() => performance.now(), { priority: 'user-blocking' })
    }
  })
  const devtools = await context.newCDPSession(page)
  await slowDown(devtools)
  if (isSlowNetwork) await devtools.send('Network.emulateNetworkConditions', slowNetwork)
  await page.goto(site + address, { waitUntil: 'commit' })
  const result = await measure(page, devtools)
  await context.close()
  return result
}

export const firstPaint = (page: Page) =>
  page.evaluate(async () => {
    const paint = () => performance.getEntriesByName('first-contentful-paint')[0]
    while (!paint()) await new Promise(requestAnimationFrame)
    return paint()!.startTime
  })
