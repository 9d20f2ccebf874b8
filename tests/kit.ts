import { expect, test as base, type APIRequestContext, type Browser, type Page } from '@playwright/test'
import { createHash } from 'node:crypto'
import { firstAccount, smsCode } from '../service/accounts.ts'

export { expect }

/** Marks tests that also run in the engines of older phones: Chromium of 2021 and Safari's engine. See tests/older/. */
export const older = '@older'

/** The page on top. */
export const main = (page: Page) => page.getByRole('main')
export const tap = (page: Page, name: string | RegExp) => main(page).getByRole('button', { name, exact: true }).click()

const client = `Basic ${Buffer.from('kestova-app:phone').toString('base64')}`

/**
 * Each test has a fresh world at the stand-in service, and a phone that has seen the guide. The phone is the same for
 * all tests of a process, wiped in between: a new one for each would take three times the processor's work.
 */
export const test = base.extend<{ guideSeen: boolean; hurried: boolean }>({
  guideSeen: [true, { option: true }],
  hurried: [false, { option: true }],
  extraHTTPHeaders: async ({}, use) => use({ 'x-world': `walks ${process.pid}` }),
  context: async ({ context, permissions }, use) => {
    await context.request.delete('/api/world')
    await context.setOffline(false)
    await context.clearPermissions()
    await context.grantPermissions(permissions ?? [])
    await use(context)
  },
  page: async ({ page, guideSeen, hurried }, use) => {
    if (guideSeen) await keep(page, { launchFlag: true })
    await atEase(page, hurried)
    const errors: Error[] = []
    page.on('pageerror', (error) => errors.push(error))
    await use(page)
    expect(errors, 'errors on the page').toEqual([])
  },
})

/**
 * A walk clicks sooner than a person sees what has come: the app takes its clicks for those of somebody at ease, but for
 * the second of a double click. Where the walk is `hurried`, its touches are as quick as they are.
 */
const atEase = (page: Page, hurried = false) =>
  page.addInitScript((hurried) => {
    let [last, pause, calm] = [-Infinity, 0, true]
    const slowDown = (event: Event) => {
      const { timeStamp } = event
      if (event.type === 'pointerdown') {
        calm = timeStamp - last > 20 && (!hurried || (event as PointerEvent).pointerType === 'mouse')
        last = timeStamp
      }
      if (calm) pause += 1000
      Object.defineProperty(event, 'timeStamp', { value: timeStamp + pause })
    }
    // By them the app knows what is new.
    const { getAnimations } = Document.prototype
    Document.prototype.getAnimations = function () {
      return calm ? [] : getAnimations.call(this)
    }
    for (const type of ['pointerdown', 'click']) addEventListener(type, slowDown, true)
  }, hurried)

/** Signs in at the service and lays the session where the app keeps it. To be called before the first page. */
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
  await keep(page, {
    Authorization: data.access_token,
    refreshToken: data.refresh_token,
    userInfo: (await person.json()).data,
  })
}

/** Another person, with a phone of their own in the same world, which has seen the guide too. */
export async function otherPhone(browser: Browser, phone: string) {
  const page = await (await browser.newContext()).newPage()
  await keep(page, { launchFlag: true })
  await atEase(page)
  await signIn(page, { ...firstAccount, phone })
  return page
}

/** A second window of the same browser. */
export async function otherWindow(page: Page) {
  const window = await page.context().newPage()
  await atEase(window)
  return window
}

/** Lays records into the app's storage, once: a reload keeps what the app made of them. */
export const keep = (page: Page, records: Record<string, unknown>) =>
  page.addInitScript((records) => {
    if (self !== top || self.origin === 'null') return // frames and empty pages keep nothing of the app
    for (const [key, value] of Object.entries(records)) {
      if (sessionStorage.getItem(`laid ${key}`)) continue
      sessionStorage.setItem(`laid ${key}`, '1')
      localStorage.setItem(key, JSON.stringify(value))
    }
  }, records)

/** Calls the service as the app's page would, with the session in its storage. */
const post = (page: Page, path: string, body: object) =>
  page.evaluate(
    async ([path, body]) => {
      const headers = {
        'content-type': 'application/json',
        'blade-auth': `Bearer ${JSON.parse(localStorage.Authorization)}`,
      }
      const answer = await fetch(path, { method: 'POST', headers, body: JSON.stringify(body) })
      return (await answer.json()).data
    },
    [path, body] as const,
  )

const payPassword = '246810'

/** A payment password for who is signed in on the open page. */
export async function setPayPassword(page: Page, { phone } = firstAccount) {
  const { id } = await post(page, '/api/kopt-user/endpoint/send-login', { phone })
  await post(page, '/api/base/paypwdmanager/save', { code: smsCode, smsId: id, numPwd: payPassword })
}

/** 50 yuan and a payment password, for who is signed in on the open page. */
export async function fillWallet(page: Page, account = firstAccount) {
  const { payData } = await post(page, '/api/base/manager/add/money', { total: 5000, payType: 1 })
  await post(page, payData.replace('stand-in ', ''), {})
  await setPayPassword(page, account)
}

/** Types the payment password on the pad. */
export async function typePayPassword(page: Page) {
  for (const digit of payPassword) await page.getByRole('button', { name: digit, exact: true }).tap()
}

/** Pays what the wallet's sheet shows. */
export async function pay(page: Page) {
  await page.getByRole('dialog', { name: '订单支付' }).getByRole('button', { name: '立即支付' }).click()
  await typePayPassword(page)
}

/** Somebody prepares for 一级建造师. To be called before the first page. */
export async function chooseTraining(page: Page) {
  const answer = await page.context().request.get('/api/api-edu/category')
  const [{ id, title, children }] = (await answer.json()).data
  await keep(page, { courseCategory: { id, title, list: children } })
}

/** The next address that the app hands to the phone, as to its dialler. */
export const leavesFor = (page: Page) =>
  page.evaluate(
    () =>
      new Promise((resolve) =>
        navigation!.addEventListener('navigate', ({ destination }) => resolve(destination!.url)),
      ),
  )

/** Until the page has done what it was told: further taps do nothing. */
export const settled = (page: Page) => expect(page.locator('main [aria-busy=true]')).toHaveCount(0)

/** Chooses on the wheels of a row; without names what they stand at. */
export async function turn(page: Page, row: string, ...names: string[]) {
  await page.getByRole('main').getByLabel(row).click()
  const sheet = page.getByRole('dialog', { name: row })
  // A year may lie far along its wheel, out of the window.
  for (const name of names) await sheet.getByRole('button', { name, exact: true }).dispatchEvent('click')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toBeHidden()
}

interface Replacement {
  status?: number
  /** The answer's whole body; without it the service answers. */
  body?: object
  /** Milliseconds before the answer. */
  late?: number
  /** No answer at all. */
  lost?: boolean
  /** Only the answer is lost: the service gets the call. */
  arrives?: boolean
  /** The service gets the call so many milliseconds after the app has its answer. */
  actsAfter?: number
  /** How many calls are changed; the rest go through. */
  times?: number
}

/** Makes the calls of one service path late, refused, odd or lost. */
export const answer = (
  page: Page,
  path: string | RegExp,
  { status = 200, body, late = 0, lost, arrives, actsAfter, times = Infinity }: Replacement,
) =>
  page.route(
    (url) => (typeof path === 'string' ? url.pathname === path : path.test(url.pathname)),
    async (route) => {
      // Counted here: an older browser that is told to stop watching its calls loses one that begins just then.
      if (times-- <= 0) return route.fallback()
      await new Promise((resolve) => setTimeout(resolve, late))
      if (arrives) await route.fetch()
      if (actsAfter) setTimeout(() => void route.fetch(), actsAfter)
      if (lost) await route.abort()
      else if (body) await route.fulfill({ status, json: body })
      else await route.fallback()
    },
  )

/** Ways in which the service acts and nobody hears of it. */
export const unheard: [string, Replacement][] = [
  ['no answer', { arrives: true, lost: true, times: 1 }],
  ['an error on the way', { arrives: true, status: 504, body: {}, times: 1 }],
]

/** A gateway gives up, and the service acts a moment later. */
export const tooSoon: Replacement = { status: 504, body: {}, actsAfter: 2000, times: 1 }

export const refused = (msg: string, code = 400) => ({ body: { code, success: false, data: null, msg } })

/** The next start has a session that can't be renewed any more: a call of this path shows it. */
export async function runOut(page: Page, path: string) {
  await answer(page, '/api/user-api/auth/oauth/token', { ...refused(''), times: 1 })
  await answer(page, path, { ...refused('', 401), times: 1 })
}
