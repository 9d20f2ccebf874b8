import {
  expect,
  test as base,
  type APIRequestContext,
  type Browser,
  type FileChooser,
  type Locator,
  type Page,
  type Request,
  type Route,
} from '@playwright/test'
import { createHash } from 'node:crypto'
import { firstAccount, smsCode } from '../service/accounts.ts'

export { expect }

/** Marks tests that also run in older engines: Chromium of 2021 and Safari's engine. See tests/older/. */
export const older = '@older'

/** The page on top. */
export const main = (page: Page) => page.getByRole('main')
export const tap = (page: Page, name: string | RegExp) => main(page).getByRole('button', { name, exact: true }).click()

const client = `Basic ${Buffer.from('kestova-app:phone').toString('base64')}`

/**
 * Each test starts with fresh data in the stand-in service, and a phone that has already shown the guide. The tests of
 * a process share a browser context, because a new one for each would need three times the processor time.
 */
export const test = base.extend<{ guideSeen: boolean; fastTaps: boolean; freshData: void }>({
  guideSeen: [true, { option: true }],
  fastTaps: [false, { option: true }],
  extraHTTPHeaders: async ({}, use) => use({ 'x-world': `walks ${process.pid}` }),
  // Also for tests that only use `otherPhone`.
  freshData: [
    async ({ context }, use) => {
      await context.request.delete('/api/world')
      await use()
    },
    { auto: true },
  ],
  context: async ({ context, permissions }, use) => {
    await context.setOffline(false)
    await context.clearPermissions()
    await context.grantPermissions(permissions ?? [])
    await use(context)
  },
  page: async ({ page, guideSeen, fastTaps }, use) => {
    if (guideSeen) await setStorage(page, { launchFlag: true })
    await likeUsers(page, fastTaps)
    const errors: Error[] = []
    page.on('pageerror', (error) => errors.push(error))
    await use(page)
    expect(errors, 'errors on the page').toEqual([])
  },
})

/** The requests of each page that have no answer yet. */
const unanswered = new WeakMap<Page, Set<Request>>()

/** Lets a test act like a user: it looks before it taps. */
async function likeUsers(page: Page, fastTaps?: boolean) {
  const sent = new Set<Request>()
  unanswered.set(page, sent)
  page.on('request', (request) => request.url().includes('/api/') && sent.add(request))
  for (const end of ['requestfinished', 'requestfailed'] as const)
    page.on(end as 'request', (request) => sent.delete(request))
  // While the next page is on its way, the one before is still there.
  await page.addLocatorHandler(page.locator('main[aria-busy=true]'), async () => {})
  return clickSlowly(page, fastTaps)
}

/**
 * Tests click faster than users can see what has appeared. Therefore the app treats their clicks like slow ones, except
 * the second of a double click. With `fastTaps`, taps are as fast as they are.
 */
const clickSlowly = (page: Page, fastTaps = false) =>
  page.addInitScript((fastTaps) => {
    let [last, pause, calm] = [-Infinity, 0, true]
    const slowDown = (event: Event) => {
      const { timeStamp } = event
      if (event.type === 'pointerdown') {
        calm = timeStamp - last > 20 && (!fastTaps || (event as PointerEvent).pointerType === 'mouse')
        last = timeStamp
      }
      if (calm) pause += 1000
      Object.defineProperty(event, 'timeStamp', { value: timeStamp + pause })
    }
    const now = performance.now.bind(performance)
    performance.now = () => now() + pause
    // The app uses animations to detect what is new.
    const { getAnimations } = Document.prototype
    Document.prototype.getAnimations = function () {
      return calm ? [] : getAnimations.call(this)
    }
    for (const type of ['pointerdown', 'click']) addEventListener(type, slowDown, true)
  }, fastTaps)

/** Signs in and stores the session. Call it before opening the first page. */
export async function signIn(page: Page, { phone, password } = firstAccount, base = '') {
  const service: APIRequestContext = page.context().request
  const answer = await service.post(`${base}/api/user-api/auth/oauth/token`, {
    headers: { Authorization: client },
    form: { username: phone, password: createHash('md5').update(password).digest('hex') },
  })
  const { data } = await answer.json()
  const person = await service.get(`${base}/api/kopt-user/endpoint/talent-detail`, {
    headers: { Authorization: client, 'Blade-Auth': `Bearer ${data.access_token}` },
  })
  await setStorage(page, {
    Authorization: data.access_token,
    refreshToken: data.refresh_token,
    userInfo: (await person.json()).data,
  })
}

/** Another user with another phone, but the same data in the service. */
export async function otherPhone(browser: Browser, phone: string) {
  const page = await (await browser.newContext()).newPage()
  await setStorage(page, { launchFlag: true })
  await likeUsers(page)
  await signIn(page, { ...firstAccount, phone })
  return page
}

export async function otherWindow(page: Page) {
  const window = await page.context().newPage()
  await likeUsers(window)
  return window
}

/** Moves a finger over the page, and lifts it after `hold`. */
export async function drag(page: Page, from: Place, to: Place, hold?: () => Promise<unknown>) {
  const devtools = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints })
  const at = (part: number) => ({ x: from[0] + part * (to[0] - from[0]), y: from[1] + part * (to[1] - from[1]) })
  await touch('touchStart', at(0))
  for (const part of [0.1, 0.4, 0.7, 1]) await touch('touchMove', at(part))
  await hold?.()
  await touch('touchEnd')
}
type Place = readonly [x: number, y: number]

/** Letters that the keyboard has not yet made a word of. `page.keyboard.insertText` replaces them by the word. */
export async function compose(page: Page, text: string) {
  const devtools = await page.context().newCDPSession(page)
  const end = text.length
  await devtools.send('Input.imeSetComposition', { text, selectionStart: end, selectionEnd: end })
}

/** Presses a button that opens the phone's files, and chooses some. */
export async function chooseFiles(button: Locator, files: Parameters<FileChooser['setFiles']>[0]) {
  const chooser = button.page().waitForEvent('filechooser')
  await button.click()
  await (await chooser).setFiles(files)
}

/** Another app is in front. */
export const coverApp = (page: Page) =>
  page.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' })
    document.dispatchEvent(new Event('visibilitychange'))
  })

/** The user comes back from another app that was in front for a moment, or for `hours` by the page's clock. */
export async function returnToApp(page: Page, hours?: string) {
  if (hours) await page.clock.fastForward(hours)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
}

/** Phones drop a page while the user is in another app, and load it again when they come back. */
export async function leaveApp(page: Page, meanwhile?: () => Promise<unknown>) {
  await coverApp(page)
  await meanwhile?.()
  await page.reload()
}

/** The staff and sellers decide about everything that waits for them. They don't before. */
export const letStaffDecide = (page: Page) => page.context().request.post('/api/world/staff')

/** Writes to the app's storage once. After a reload the app's own changes are kept. */
export const setStorage = (page: Page, records: Record<string, unknown>) =>
  page.addInitScript((records) => {
    if (self !== top || self.origin === 'null') return // frames and empty pages have no storage
    for (const [key, value] of Object.entries(records)) {
      if (sessionStorage.getItem(`laid ${key}`)) continue
      sessionStorage.setItem(`laid ${key}`, '1')
      localStorage.setItem(key, JSON.stringify(value))
    }
  }, records)

/** Calls the service with the page's session: with a body by POST. Returns the answer's data. */
export const callService = (page: Page, path: string, body?: object) =>
  page.evaluate(
    async ([path, body]) => {
      const headers = {
        'content-type': 'application/json',
        'blade-auth': `Bearer ${JSON.parse(localStorage.Authorization)}`,
      }
      const answer = await fetch(path, { method: body ? 'POST' : 'GET', headers, body: body && JSON.stringify(body) })
      return (await answer.json()).data
    },
    [path, body] as const,
  )

/** What the signed-in user has in the wallet, in fen. */
export const balanceOf = async (page: Page) => (await callService(page, '/api/base/manager/money/detail')).total

const payPassword = '246810'

/** Sets a payment password for the signed-in user. */
export async function setPayPassword(page: Page, { phone } = firstAccount) {
  const { id } = await callService(page, '/api/kopt-user/endpoint/send-login', { phone })
  await callService(page, '/api/base/paypwdmanager/save', { code: smsCode, smsId: id, numPwd: payPassword })
}

/** Adds 50 yuan and a payment password for the signed-in user. */
export async function fillWallet(page: Page, account = firstAccount) {
  const { payData } = await callService(page, '/api/base/manager/add/money', { total: 5000, payType: 1 })
  await callService(page, payData.replace('stand-in ', ''), {})
  await expect.poll(() => balanceOf(page)).toBe(5000)
  await setPayPassword(page, account)
}

export async function typePayPassword(page: Page) {
  for (const digit of payPassword) await page.getByRole('button', { name: digit, exact: true }).tap()
}

/** Confirms the open payment sheet. */
export async function pay(page: Page) {
  await page.getByRole('dialog', { name: '订单支付' }).getByRole('button', { name: '立即支付' }).click()
  await typePayPassword(page)
}

/** Selects the training 一级建造师. Call it before opening the first page. */
export async function chooseTraining(page: Page) {
  const answer = await page.context().request.get('/api/api-edu/category')
  const [{ id, title, children }] = (await answer.json()).data
  await setStorage(page, { courseCategory: { id, title, list: children } })
}

/**
 * Resolves to the next address that leaves the app, such as `tel:`, and doesn't follow it: a browser would ask whether to
 * open another app, perhaps only during the next test, which then loses a tap.
 */
export const nextExternalUrl = (page: Page) =>
  page.evaluate(
    () =>
      new Promise((resolve) => {
        navigation!.addEventListener('navigate', function stay(event: NavigateEvent) {
          if (event.destination!.sameDocument) return
          event.preventDefault()
          resolve(event.destination!.url)
          navigation!.removeEventListener('navigate', stay)
        })
      }),
  )

/** Waits until the page has nothing to do, also when a test has stopped its clock or its animations. */
export const idle = (page: Page) => page.evaluate(() => scheduler!.postTask!(() => {}, { priority: 'background' }))

/** Waits until the app has every answer, and no button is busy. Before, it may ignore taps. */
export async function waitUntilIdle(page: Page) {
  await expect.poll(() => idle(page).then(() => unanswered.get(page)!.size)).toBe(0)
  await expect(main(page).locator('.van-button--loading')).toHaveCount(0)
}

/** Gets a code for the phone number on the page, and enters it. */
export async function enterSmsCode(page: Page) {
  const sent = page.waitForResponse(/\/send-|sms_code/)
  await tap(page, '获取验证码')
  await (await sent).finished()
  await idle(page)
  await main(page).getByLabel('验证码').fill(smsCode)
}

/** Selects values in a row's picker; without names it confirms the preselected ones. */
export async function pickValues(page: Page, row: string, ...names: string[]) {
  await main(page).getByRole('textbox', { name: row }).click()
  const sheet = page.getByRole('dialog', { name: row })
  // The value may be scrolled out of view.
  for (const name of names) await sheet.getByRole('button', { name, exact: true }).dispatchEvent('click')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toBeHidden()
}

interface Replacement {
  status?: number
  /** Replaces the service's answer. */
  body?: object
  /** The app gets no answer. */
  lost?: boolean
  /** The service handles the request at once, even if its answer is held, replaced or lost. */
  arrives?: boolean
  /** How many requests are affected. */
  times?: number
}

const intercept = (page: Page, path: string | RegExp, times: number, handle: (route: Route) => Promise<void>) =>
  page.route(
    (url) => (typeof path === 'string' ? url.pathname === path : path.test(url.pathname)),
    // `unroute` after the last one would lose requests that start at that moment in older browsers.
    (route) => (times-- > 0 ? handle(route) : route.fallback()),
  )

async function reply(route: Route, { status = 200, body, lost, arrives }: Replacement, released?: Promise<void>) {
  const response = arrives ? await route.fetch() : undefined
  await released
  if (lost) await route.abort()
  else if (body) await route.fulfill({ status, json: body })
  else if (response) await route.fulfill({ response })
  else await route.fallback()
}

/** Replaces or loses the service's answers on one path. */
export const answer = (page: Page, path: string | RegExp, { times = Infinity, ...replacement }: Replacement) =>
  intercept(page, path, times, (route) => reply(route, replacement))

/**
 * Holds the next answer on a path, or what replaces it. The returned function lets it go, and resolves when the app has
 * shown what follows from it.
 */
export async function holdAnswer(page: Page, path: string | RegExp, replacement: Replacement = {}) {
  const [asked, released] = [Promise.withResolvers<Route>(), Promise.withResolvers<void>()]
  await intercept(page, path, 1, async (route) => {
    asked.resolve(route)
    await reply(route, replacement, released.promise)
  })
  return async () => {
    released.resolve()
    const response = await (await asked.promise).request().response()
    await response?.finished()
    await idle(page)
  }
}

/**
 * Holds the next request on a path, and the app gets a gateway's timeout, or what replaces it. The returned function lets
 * the request through, and resolves when the service has handled it.
 */
export async function holdRequest(
  page: Page,
  path: string | RegExp,
  replacement: Replacement = { status: 504, body: {} },
) {
  const held = Promise.withResolvers<Route>()
  await intercept(page, path, 1, async (route) => {
    await reply(route, replacement)
    held.resolve(route)
  })
  return async () => void (await (await held.promise).fetch())
}

/** The service handles the request, but the app doesn't learn the result. */
export const lostAnswers: [string, Replacement][] = [
  ['no answer', { arrives: true, lost: true, times: 1 }],
  ['an error on the way', { arrives: true, status: 504, body: {}, times: 1 }],
  ['an error inside the service', { arrives: true, body: { code: 500, msg: '系统繁忙' }, times: 1 }],
]

export const refused = (msg: string, code = 400) => ({ body: { code, success: false, data: null, msg } })

/** The session has expired and can't be renewed. The app notices when it calls this path. */
export async function expireSession(page: Page, path: string) {
  await page.route('**/oauth/token', (route) =>
    route.request().postData()?.includes('refresh_token')
      ? route.fulfill({ json: refused('').body })
      : route.fallback(),
  )
  await answer(page, path, { ...refused('', 401), times: 1 })
}
