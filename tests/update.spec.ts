import type { Page } from '@playwright/test'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { Common, type VersionRecord } from '../src/api/common.ts'
import { answer, expect, test } from './kit'

const release = { baseVersion: '90.0', androidUrl: 'https://store.example/app', content: '<p>列表打开更快</p>' }
/** Browsers aren't offered updates, so this opens what a phone would show. */
const phone = '/?platform=android'
const offer = (page: Page, change: VersionRecord = {}) =>
  answer(page, Common.version, { body: { code: 200, data: { ...release, ...change } } })

test('an update can be declined once and for all, but not with the back button', async ({ page }) => {
  await offer(page)
  await page.goto(phone)
  await expect(page.getByRole('dialog', { name: '发现新版本V90.0' })).toContainText('列表打开更快')
  await expect(page.getByText('精选服务'), 'home stays visible').toBeVisible()
  await page.goBack()
  await page.getByRole('button', { name: '关闭' }).click()
  await expect(page).toHaveURL(/home\/home$/)
  const asked = page.waitForResponse((response) => response.url().endsWith(Common.version))
  await page.reload()
  await asked
  await page.getByRole('button', { name: '找项目', exact: true }).click()
  await expect(page).toHaveURL(/project\/project$/)
  await expect(page.getByText('发现新版本')).toHaveCount(0)
})

test('a mandatory update can only be accepted, and opens the store once', async ({ page, context }) => {
  await context.route('https://store.example/**', (route) => route.fulfill({ body: 'store' }))
  await offer(page, { force: 1, netCheck: 1 })
  await page.goto(phone)
  const update = page.getByRole('button', { name: '立即升级' })
  const store = page.waitForEvent('popup')
  await update.click()
  await expect(page.getByRole('button', { name: '关闭' })).toHaveCount(0)
  expect((await store).url()).toBe(release.androidUrl)
  await update.click()
  expect(context.pages()).toHaveLength(2)
})

test('a package is downloaded with a progress bar, and can be retried', async ({ page }) => {
  const size = 10 * 1024 * 1024
  const first = size / 8
  let calls = 0
  let goOn = () => {}
  const store = createServer((_, response) => {
    if (!calls++) return response.destroy()
    response.writeHead(200, { 'access-control-allow-origin': '*', 'content-length': size })
    response.write(Buffer.alloc(first))
    goOn = () => response.end(Buffer.alloc(size - first))
  }).listen(0)
  await offer(page, { androidUrl: `http://localhost:${(store.address() as AddressInfo).port}/app.apk`, netCheck: 1 })
  await page.goto(phone)

  const update = page.getByRole('button', { name: '立即升级' })
  await update.click()
  await expect(page.getByRole('alertdialog')).toContainText('当前网络非WIFI')
  await page.getByRole('button', { name: '取消' }).click()
  await update.click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('下载出错')).toBeVisible()

  await update.click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('下载进度:1.25M/10.00M')).toBeVisible()
  await expect(page.getByRole('progressbar', { name: '下载' })).toHaveAttribute('aria-valuenow', '12.5')
  const saved = page.waitForEvent('download')
  goOn()
  expect((await saved).suggestedFilename()).toMatch(/\.apk$/)
  const again = page.waitForEvent('download')
  await update.click()
  await again
  expect(calls, "cancelling the phone's installer costs no second download").toBe(2)
  store.close()
})

for (const info of ['{', 'null', '{"version":"90.0","now_url":"https://store.example/x.apk","force":1}'])
  test(`a link can't offer a fake update: ${info}`, async ({ page }) => {
    await page.goto(`/#/pages/index/app-update?${new URLSearchParams({ updata_info: info })}`)
    await expect(page.getByText('参数出错')).toBeVisible()
    await expect(page.getByText('发现新版本')).toHaveCount(0)
    await expect(page).toHaveURL(/home\/home$/)
  })

test("the web page only shows web addresses, and they can't access the app's data", async ({ page }) => {
  const frame = page.locator('iframe')
  for (const url of ['javascript:parent.hacked=1', 'data:text/html,<b>x</b>', '/api/feedback', '']) {
    await page.goto('/')
    await page.goto(`/#/pages/webPage/webView?${new URLSearchParams({ url })}`)
    await expect(page.getByText('这里没有可以打开的网址')).toBeVisible()
    await expect(frame).toHaveCount(0)
  }
  await page.goto('/#/pages/webPage/webViewMore')
  await expect(page.frameLocator('iframe').getByRole('button', { name: '提交' })).toBeVisible()
  const reached = await page.frames()[1]!.evaluate(() => {
    try {
      return !!top!.localStorage
    } catch {
      return false
    }
  })
  expect(reached).toBe(false)
})

test("sites from links open in the browser, those from the app's own lists in the app, also after a reload", async ({
  page,
  context,
}) => {
  await context.route('https://*.example/**', (route) => route.fulfill({ body: 'login' }))
  const frame = page.locator('iframe')
  for (const path of ['webPage/webView', 'exam/component/webView/index']) {
    await page.goto('/')
    await page.goto(`/#/pages/${path}?url=https://false.example/login`)
    await page.reload()
    const outside = context.waitForEvent('page')
    await page.getByText('用浏览器打开').click()
    expect((await outside).url()).toBe('https://false.example/login')
    await expect(frame).toHaveCount(0)
  }
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/home\/home$/)

  await page.goto('/#/examples?name=homeSections')
  await page.getByRole('button', { name: '交易中心' }).click()
  await expect(frame).toBeVisible()
  await page.reload()
  await expect(frame).toBeVisible()
})
