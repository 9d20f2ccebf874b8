// Debian has no Safari that Playwright could drive, but Safari's engine, which takes WebDriver. Here Playwright's own
// locators and expectations run in it: as much of a page as the walks for older phones use. It stands in the place of
// `@playwright/test`.
import { EventEmitter } from 'node:events'
import { createRequire } from 'node:module'
import type { AddressInfo } from 'node:net'
import { namesWorld } from './namesWorld'
import { openPage } from './safariPage'

const require = createRequire(new URL('../../node_modules/.older/', import.meta.url))
const playwright = require('@playwright/test') as typeof import('@playwright/test')
export const { chromium, defineConfig, expect } = playwright

export const test = playwright.test.extend({
  context: async ({ playwright, baseURL, extraHTTPHeaders }, use) => {
    const context = new EventEmitter()
    const way = namesWorld(new URL(baseURL!), extraHTTPHeaders!, context).listen(0)
    const request = await playwright.request.newContext()
    const nothing = async () => {}
    Object.assign(context, {
      request,
      _options: { baseURL: `http://localhost:${(way.address() as AddressInfo).port}` },
      setOffline: nothing,
      clearPermissions: nothing,
      grantPermissions: nothing,
    })
    await use(context as never)
    await request.dispose()
    way.close()
  },
  page: async ({ context }, use, test) => {
    const { page, close } = await openPage(context)
    await use(page)
    if (test.errors.length) await page.screenshot({ path: test.outputPath('page.png') })
    await close()
  },
})
