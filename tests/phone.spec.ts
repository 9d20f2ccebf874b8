import type { Page } from '@playwright/test'
import { firstAccount } from '../service/accounts'
import { Common } from '../src/api/common.ts'
import { $api } from '../src/api/global.ts'
import { answer, coverApp, expect, leaveApp, main, otherWindow, returnToApp, tap, test } from './kit'

declare global {
  /** The phone's native side. Its storage survives a restart, and its calls are recorded. */
  var phone: { told: string[]; press: (event: string) => void }
}

type Call = (sent: Record<string, string>) => unknown

function nativeSide() {
  const kept = (store: string) => {
    const read = (): Record<string, string> => JSON.parse(localStorage.getItem(store) ?? '{}')
    const write = (change: object) => localStorage.setItem(store, JSON.stringify({ ...read(), ...change }))
    return { read, write }
  }
  const [preferences, keyStore] = [kept('preferences'), kept('key store')]
  const plugins: Record<string, Record<string, Call>> = {
    Preferences: {
      keys: () => ({ keys: Object.keys(preferences.read()) }),
      get: ({ key }) => ({ value: preferences.read()[key!] ?? null }),
      set: ({ key, value }) => preferences.write({ [key!]: value }),
      remove: ({ key }) => preferences.write({ [key!]: undefined }),
    },
    SecureStorage: {
      internalGetItem: ({ prefixedKey }) => ({ data: keyStore.read()[prefixedKey!] ?? null }),
      internalSetItem: ({ prefixedKey, data }) => keyStore.write({ [prefixedKey!]: data }),
      internalRemoveItem: ({ prefixedKey }) => keyStore.write({ [prefixedKey!]: undefined }),
      internalClearItemsWithPrefix: () => localStorage.removeItem('key store'),
    },
    CapacitorHttp: {
      // The build names a service of its own: the tests' is at the page's address.
      request: async ({ url, data, ...sent }) => {
        const { pathname, search } = new URL(url!)
        const answer = await fetch(pathname + search, { ...sent, body: data })
        return { status: answer.status, data: await answer.text(), headers: Object.fromEntries(answer.headers) }
      },
    },
    App: { minimizeApp: () => {} },
    Browser: { open: () => {} },
    Keyboard: {},
    Filesystem: {
      readdir: () => ({ files: JSON.parse(localStorage.getItem('photos') ?? '[]') }),
      getUri: ({ path }) => ({ uri: `${location.origin}/static/seed/${path!.replace(/.*\//, '')}` }),
      ...Object.fromEntries(['mkdir', 'rmdir', 'writeFile', 'deleteFile', 'rename'].map((name) => [name, () => {}])),
    },
    FileTransfer: {
      uploadFile: ({ path }) =>
        localStorage.getItem('line') === 'weak'
          ? new Promise(() => {})
          : { responseCode: '200', response: JSON.stringify({ code: 200, data: { link: path } }) },
    },
    NativePurchases: {
      isBillingSupported: () => ({ isBillingSupported: true }),
      getProducts: () => ({ products: [] }),
      purchaseProduct: () => JSON.parse(localStorage.getItem('purchases')!)[0],
      getPurchases: () => ({ purchases: JSON.parse(localStorage.getItem('purchases') ?? '[]') }),
      acknowledgePurchase: () => localStorage.removeItem('purchases'),
    },
    SplashScreen: { hide: () => {} },
  }
  const listeners: Record<string, () => void> = {}
  const told: string[] = []
  Object.assign(window, {
    phone: { told, press: (event: string) => listeners[event]!() },
    androidBridge: {},
    Capacitor: {
      getPlatform: () => localStorage.getItem('system') ?? 'android',
      isNativePlatform: () => true,
      PluginHeaders: Object.entries(plugins).map(([name, calls]) => ({
        name,
        methods: [
          { name: 'addListener' },
          { name: 'removeListener' },
          ...Object.keys(calls).map((name) => ({ name, rtype: 'promise' })),
        ],
      })),
      nativePromise: async (plugin: string, call: string, sent: Record<string, string>) => {
        told.push(`${plugin}.${call}`)
        return plugins[plugin]![call]!(sent)
      },
      nativeCallback: async (_: string, __: string, { eventName }: { eventName: string }, listener: () => void) => {
        listeners[eventName] = listener
      },
    },
  })
}

test.beforeEach(({ page }) => page.addInitScript(nativeSide))

/** Waits until the app listens to the phone. */
const started = (page: Page) => expect.poll(() => page.evaluate(() => phone.told)).toContain('SplashScreen.hide')

async function logIn(page: Page) {
  await page.goto('/')
  await page.getByRole('button', { name: '跳过' }).first().click()
  await page.getByRole('button', { name: '发布需求' }).click()
  await page.getByLabel('手机号').fill(firstAccount.phone)
  await page.getByLabel('密码').fill(firstAccount.password)
  await page.getByRole('button', { name: '立即登陆' }).click()
  await expect(page).toHaveURL(/home\/home$/)
}

test('an installed app stores its session on the phone, and its tokens in the keychain', async ({ page }) => {
  await logIn(page)
  const { preferences = '', 'key store': keyStore = '' } = await page.evaluate(() => ({ ...localStorage }))
  expect(preferences).toContain('userInfo')
  expect(preferences).not.toMatch(/Authorization|refreshToken/)
  expect(keyStore).toMatch(/Authorization.*refreshToken/)
  await page.reload()
  await page.getByRole('button', { name: '发布需求' }).click()
  await expect(page).toHaveURL(/postDemand\/release$/)

  // Nothing runs there that would write to them again.
  await page.goto('/static/icon/tab/sy-icon-ok.png')
  await page.evaluate(() => localStorage.removeItem('preferences'))
  await page.goto('/')
  await page.getByRole('button', { name: '跳过' }).first().click()
  await page.getByRole('button', { name: '发布需求' }).click()
  await expect(page, 'signed out after reinstalling').toHaveURL(/loginRegister$/)
})

/** Another app comes to the front, the phone or the user ends this one, and it starts again. */
async function endApp(page: Page, endedByUser = false) {
  await coverApp(page)
  const window = await otherWindow(page)
  await window.addInitScript(nativeSide)
  await page.close()
  const forgetPages = () => {
    const { leftPages = '', ...others } = JSON.parse(localStorage.preferences)
    localStorage.preferences = JSON.stringify(leftPages.includes('draft:') ? { ...others, leftPages } : others)
  }
  // As MainActivity and SceneDelegate do.
  if (endedByUser) await window.addInitScript(forgetPages)
  await window.goto('/')
  return window
}
const pressBack = (page: Page) => page.evaluate(() => void phone.press('backButton'))

const setSystem = (page: Page, system: string) =>
  page.addInitScript((system) => localStorage.setItem('system', system), system)

for (const system of ['android', 'ios'])
  test(`${system}: an ended app comes back as it was; one that the user has closed starts at home`, async ({
    page: first,
  }) => {
    // iPhones have no such key.
    const goBack = (page: Page) => (system === 'android' ? pressBack(page) : tap(page, '返回'))
    await setSystem(first, system)
    await logIn(first)
    await first.getByRole('button', { name: '找企业', exact: true }).click()
    await main(first).getByRole('article').nth(1).getByRole('heading').click()
    await tap(first, '我要留言')
    await main(first).getByLabel('留言', { exact: true }).fill('月底能进场吗？')
    await coverApp(first)
    const written = await first.evaluate(async () => {
      const before = phone.told.length
      await new Promise((passed) => setTimeout(passed, 1200))
      return phone.told.slice(before).filter((call) => call !== 'CapacitorHttp.request')
    })
    expect(written, 'in a pocket the phone can sleep').toEqual([])

    // Also when the user has closed it: battery savers on Android do the same.
    const page = await endApp(first, true)
    await expect(main(page).getByLabel('留言', { exact: true })).toHaveValue('月底能进场吗？')
    await goBack(page)
    await page.getByRole('button', { name: '离开' }).click()
    await expect(main(page).getByRole('button', { name: '我要留言' })).toBeVisible()
    await goBack(page)
    await expect(main(page).getByRole('article').nth(1)).toBeVisible()

    const fresh = await endApp(page, true)
    await started(fresh)
    await expect(fresh).toHaveURL(/home\/home$/)
  })

test('after a form was sent, an iPhone that has only dropped the page goes on below it', async ({ page }) => {
  await setSystem(page, 'ios')
  await logIn(page)
  await page.getByRole('button', { name: '找企业', exact: true }).click()
  await main(page).getByRole('article').nth(1).getByRole('heading').click()
  await tap(page, '我要留言')
  await main(page).getByLabel('留言', { exact: true }).fill('月底能进场吗？')
  await tap(page, '提交')
  await expect(page.getByText('你已成功给企业留言！')).toBeVisible()
  await leaveApp(page)
  await expect(main(page).getByRole('button', { name: '我要留言' })).toBeVisible()
  await tap(page, '返回')
  await expect(main(page).getByRole('article').nth(1)).toBeVisible()
})

test('an iPhone that ended the app to update it does not offer the update again', async ({ page: first }) => {
  await setSystem(first, 'ios')
  const release = { baseVersion: '90.0', iosUrl: 'https://apps.apple.com/app/1', force: 1 }
  await answer(first, Common.version, { body: { code: 200, data: release } })
  await first.addInitScript(() => localStorage.setItem('preferences', '{"launchFlag":"true"}'))
  await first.goto('/')
  await expect(first.getByRole('dialog', { name: '发现新版本V90.0' })).toBeVisible()
  await coverApp(first)
  // As if that version were installed now.
  await first.evaluate(() => (localStorage.preferences = localStorage.preferences.replaceAll('90.0', '1.0.0')))
  const page = await endApp(first)
  await started(page)
  await expect(page.getByText('发现新版本')).toHaveCount(0)
  await expect(page).toHaveURL(/home\/home$/)
})

/** Android ends the app behind the camera, which stores the photo. */
async function takePhoto(page: Page, name: string) {
  await tap(page, '添加图片')
  const camera = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '拍摄' }).click()
  await camera
  await page.evaluate((name) => {
    const earlier = { name: 'avatar.png', mtime: Date.now() - 60_000, size: 9 }
    localStorage.setItem('photos', JSON.stringify([earlier, { name, mtime: Date.now() + 1, size: 9 }]))
  }, name)
  return endApp(page)
}

test('photos that were taken when Android ended the app behind the camera are in the form', async ({ page }) => {
  await logIn(page)
  await page.goto('/#/pages/user/guestBook')
  const photos = (page: Page) => main(page).getByRole('button', { name: '删除图片' })
  const second = await takePhoto(page, 'chat-site.jpg')
  await expect(photos(second)).toHaveCount(1)
  await expect(main(second).locator('.unsent')).toHaveCount(0)
  await second.evaluate(() => localStorage.setItem('line', 'weak'))
  const third = await takePhoto(second, 'chat-rebar.jpg')
  await expect(main(third).locator('.unsent')).toHaveCount(1)
  await third.evaluate(() => localStorage.removeItem('line'))
  const last = await takePhoto(third, 'banner-site.jpg')
  await expect(photos(last)).toHaveCount(3)
  await expect(main(last).locator('.unsent')).toHaveCount(0)
})

test('an app that Android has ended at the cashier still waits for the payment', async ({ page: first }) => {
  await logIn(first)
  await first.goto('/#/pages/mall/my/order/MyOrderList/MyOrderList?type=1')
  await main(first).getByRole('button', { name: '去付款' }).first().click()
  await tap(first, /^微信支付￥/)
  await expect(first.getByText('请选择支付结果')).toBeVisible()
  const page = await endApp(first)
  await expect(page.getByText('正在确认付款')).toBeVisible()
})

test("Android's back button goes back, and leaves the app from a tab page", async ({ page }) => {
  const left = () => page.evaluate(() => phone.told.includes('App.minimizeApp'))
  await page.addInitScript(() => localStorage.setItem('preferences', '{"launchFlag":"true"}'))
  await page.goto('/')
  await started(page)
  await page.getByRole('link', { name: '考试培训' }).click()
  await expect(page.getByRole('main')).toContainText('考培中心')
  await pressBack(page)
  await expect(page).toHaveURL(/home\/home$/)
  expect(await left()).toBe(false)
  await pressBack(page)
  await expect.poll(left).toBe(true)
})

test("Android's back button first ends a video's full screen", async ({ page }) => {
  await page.goto('/#/pages/financialCenter/index/index')
  await started(page)
  await main(page).getByRole('button', { name: '播放视频' }).first().click()
  await page.waitForFunction(() => document.fullscreenElement)
  await pressBack(page)
  await page.waitForFunction(() => !document.fullscreenElement)
  await expect(page).toHaveURL(/video\/video/)
})

test('on iPhones a swipe from the left edge goes back', async ({ page }) => {
  await setSystem(page, 'ios')
  await page.addInitScript(() => localStorage.setItem('preferences', '{"launchFlag":"true"}'))
  await page.goto('/')
  await started(page)
  await page.getByRole('link', { name: '考试培训' }).click()
  await expect(page).toHaveURL(/exam\/index$/)
  const swipe = (from: number, to: number) =>
    page.evaluate(
      ([from, to]) => {
        const touch = (clientX = 0) => new Touch({ identifier: 1, target: document.body, clientX, clientY: 300 })
        dispatchEvent(new TouchEvent('touchstart', { touches: [touch(from)] }))
        dispatchEvent(new TouchEvent('touchend', { changedTouches: [touch(to)] }))
      },
      [from, to],
    )
  await swipe(100, 300)
  await swipe(10, 50)
  await expect(page).toHaveURL(/exam\/index$/)
  await swipe(10, 200)
  await expect(page).toHaveURL(/home\/home$/)
})

/** Apple hands it out until it is finished. */
async function leavePurchase(page: Page) {
  const id = '2000000123'
  const bought = { productIdentifier: 'kestova.wallet.30', transactionId: id, receipt: `receiptA${btoa(id)}` }
  await page.evaluate((purchases) => localStorage.setItem('purchases', purchases), JSON.stringify([bought]))
}
const isFinished = (page: Page) => page.evaluate(() => !localStorage.purchases)

test('a recharge that Apple has confirmed after an iPhone closed the app arrives', async ({ page }) => {
  await setSystem(page, 'ios')
  await logIn(page)
  await leavePurchase(page)
  await page.goto('/#/pages/my/wallet/recharge')
  await expect(page.getByText('上次的充值已到账')).toBeVisible()
  expect(await isFinished(page)).toBe(true)
  await page.goto('/#/pages/my/wallet/balance')
  await expect(main(page).getByText('￥30.00')).toBeVisible()
})

test('a purchase that the service has credited before, and refuses now, blocks no further one', async ({ page }) => {
  await setSystem(page, 'ios')
  await logIn(page)
  await leavePurchase(page)
  await answer(page, $api.iosCreateOrder, { body: { code: 200, data: '7' } })
  await answer(page, $api.iosQueryOrder, { body: { code: 400, msg: '该笔充值已处理' } })
  const refused = page.waitForResponse(`**${$api.iosQueryOrder}`)
  await page.goto('/#/pages/my/wallet/recharge')
  await refused
  await main(page).getByText('30.00').click()
  await expect(page.getByText('还要充值请再点一次')).toBeVisible()
  expect(await isFinished(page)).toBe(true)
})

test('the focused field stays visible above the keyboard', async ({ page }) => {
  await page.goto('/#/pages/loginRegister/register')
  await started(page)
  const field = page.getByLabel('确认密码')
  await field.tap()
  await page.setViewportSize({ width: 390, height: 400 })
  await expect(field).toBeInViewport({ ratio: 1 })
})

test('users choose between camera and album', async ({ page }) => {
  await page.goto('/#/examples?name=forms')
  await started(page)
  const add = page.getByRole('button', { name: '添加图片' })
  await add.click()
  await page.evaluate(() => phone.press('backButton'))
  await expect(page.getByRole('button', { name: '从相册选择' })).toBeHidden()
  await add.click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '拍摄' }).click()
  const field = (await chooser).element()
  expect(await field.getAttribute('capture')).toBe('environment')
  expect(await field.evaluate(({ isConnected }) => isConnected), 'phones drop other fields').toBe(true)
})

test('a web page opens above the app, and closing it returns to the app', async ({ page }) => {
  await page.goto('/#/examples?name=homeSections')
  const entry = page.getByRole('button', { name: '交易中心' })
  const opened = () => page.evaluate(() => phone.told.filter((call) => call === 'Browser.open').length)
  await entry.click()
  await expect.poll(opened).toBe(1)
  await expect(page).toHaveURL(/webPage\/webView/)
  await page.evaluate(() => phone.press('browserFinished'))
  await expect(entry).toBeVisible()
  await expect(page.locator('iframe')).toHaveCount(0)

  await entry.click()
  await expect.poll(opened).toBe(2)
  await returnToApp(page)
  await expect(entry, "Android closes it for who comes back by the app's icon").toBeVisible()

  await entry.click()
  await expect(page).toHaveURL(/webPage\/webView/)
  const restarted = await endApp(page)
  await expect(restarted.getByRole('button', { name: '交易中心' })).toBeVisible()
  expect(await restarted.evaluate(() => phone.told), 'the web page is closed').not.toContain('Browser.open')
})
