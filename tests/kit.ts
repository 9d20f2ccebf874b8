import { expect, test as base, type APIRequestContext, type Page } from '@playwright/test'
import { createHash } from 'node:crypto'
import { firstAccount } from '../service/accounts.ts'

export { expect }

const client = `Basic ${Buffer.from('kestova-app:phone').toString('base64')}`

/** Each test has a world of its own at the stand-in service, and a phone that has seen the guide. */
export const test = base.extend<{ guideSeen: boolean }>({
  guideSeen: [true, { option: true }],
  extraHTTPHeaders: async ({}, use, { testId }) => use({ 'x-world': `${testId}-${Date.now()}` }),
  page: async ({ page, guideSeen }, use) => {
    if (guideSeen) await keep(page, { launchFlag: true })
    const errors: Error[] = []
    page.on('pageerror', (error) => errors.push(error))
    await use(page)
    expect(errors, 'errors on the page').toEqual([])
  },
})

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

/** Lays records into the app's storage, once: a reload keeps what the app made of them. */
export const keep = (page: Page, records: Record<string, unknown>) =>
  page.addInitScript((records) => {
    if (self.origin === 'null') return // an empty page or a shut-off frame has no storage
    for (const [key, value] of Object.entries(records)) {
      if (sessionStorage.getItem(`laid ${key}`)) continue
      sessionStorage.setItem(`laid ${key}`, '1')
      localStorage.setItem(key, JSON.stringify(value))
    }
  }, records)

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
  /** How many calls are changed; the rest go through. */
  times?: number
}

/** Makes the calls of one service path late, refused, odd or lost. */
export const answer = (page: Page, path: string, { status = 200, body, late = 0, lost, arrives, times }: Replacement) =>
  page.route(
    (url) => url.pathname === path,
    async (route) => {
      await new Promise((resolve) => setTimeout(resolve, late))
      if (arrives) await route.fetch()
      if (lost) await route.abort()
      else if (body) await route.fulfill({ status, json: body })
      else await route.fallback()
    },
    { times },
  )

export const refused = (msg: string, code = 400) => ({ body: { code, success: false, data: null, msg } })
