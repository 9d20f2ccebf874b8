import { chromium, type CDPSession, type Page } from '@playwright/test'
import { bringBrowser, browserPath } from '../browser.ts'
import { site } from './site.ts'

declare global {
  /** The time at which the frame that first shows the element has been drawn. */
  var shown: (selector: string) => Promise<number>
}

bringBrowser()
const browser = await chromium.launch({ executablePath: browserPath(), args: ['--disable-background-networking'] })
export const switchOff = () => browser.close()

export const slowed = (devtools: CDPSession, rate = 4) => devtools.send('Emulation.setCPUThrottlingRate', { rate })

/** Slow 4G, as page audits take it. */
const weakLine = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 90_000 }

/** Opens an address on a slow phone that holds nothing of the app yet. */
export async function visit<T>(
  address: string,
  measure: (page: Page, devtools: CDPSession) => Promise<T>,
  isWeak = false,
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
  await slowed(devtools)
  if (isWeak) await devtools.send('Network.emulateNetworkConditions', weakLine)
  await page.goto(site + address, { waitUntil: 'commit' })
  const measured = await measure(page, devtools)
  await context.close()
  return measured
}

export const firstPaint = (page: Page) =>
  page.evaluate(async () => {
    const paint = () => performance.getEntriesByName('first-contentful-paint')[0]
    while (!paint()) await new Promise(requestAnimationFrame)
    return paint()!.startTime
  })
