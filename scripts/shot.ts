// Takes a screenshot of a page at phone size: npx node scripts/shot.ts '#/pages/home/home' home.png [signed]
// `signed` signs in first. BASE is the app's address, if it is not http://localhost:8100.
import { chromium } from '@playwright/test'
import { browserPath } from './browser.ts'

const [address = '', file = 'shot.png', signed] = process.argv.slice(2)
const base = process.env.BASE ?? 'http://localhost:8100'

const browser = await chromium.launch({ executablePath: browserPath(), args: ['--disable-background-networking'] })
const page = await browser.newPage({
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
})
page.on('console', (message) => message.type() === 'error' && console.error(message.text()))
page.on('pageerror', (error) => console.error(error))
await page.addInitScript(() => localStorage.setItem('launchFlag', 'true'))
if (signed) {
  const { signIn } = await import('../tests/kit.ts')
  await signIn(page, undefined, base)
}
await page.goto(`${base}/${address}`)
await page.waitForLoadState('networkidle')
await page.waitForTimeout(400)
await page.screenshot({ path: file })
await browser.close()
