// Replaces `@playwright/test` for the tests in Safari's engine. Debian's package of it only supports WebDriver, which
// Playwright doesn't. This implements as much of Playwright's `Page` as the tests for older phones use, so that the same
// tests run in both engines.
import { EventEmitter } from 'node:events'
import { createRequire } from 'node:module'
import type { AddressInfo } from 'node:net'
import { openPage } from './safariPage'
import { worldProxy } from './worldProxy'

const require = createRequire(new URL('../../node_modules/.older/', import.meta.url))
const playwright = require('@playwright/test') as typeof import('@playwright/test')
export const { chromium, defineConfig, expect } = playwright

export const test = playwright.test.extend({
  context: async ({ playwright, baseURL, extraHTTPHeaders }, use) => {
    const context = new EventEmitter()
    const proxy = worldProxy(new URL(baseURL!), extraHTTPHeaders!, context).listen(0)
    const request = await playwright.request.newContext()
    const nothing = async () => {}
    Object.assign(context, {
      request,
      _options: { baseURL: `http://localhost:${(proxy.address() as AddressInfo).port}` },
      setOffline: nothing,
      clearPermissions: nothing,
      grantPermissions: nothing,
    })
    await use(context as never)
    await request.dispose()
    proxy.close()
  },
  page: async ({ context }, use, test) => {
    const { page, close } = await openPage(context)
    await use(page)
    if (test.errors.length) await page.screenshot({ path: test.outputPath('page.png') })
    await close()
  },
})
