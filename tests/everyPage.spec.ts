import type { Route } from '@playwright/test'
import { globSync } from 'node:fs'
import { expect, leaveApp, older, signIn, test } from './kit'

const pages = globSync('src/pages/**/*.vue')
  .filter((file) => !file.includes('/ui/'))
  .map((file) => file.slice('src/'.length, -'.vue'.length))
  // Closes itself when there is no update.
  .filter((path) => path !== 'pages/index/app-update')
  .sort()
const areas = new Set(pages.map((page) => page.split('/')[1]!))

/** Pages without text of their own. */
const bare = ['pages/user/bind']

const odd = /NaN|undefined|null|\[object/

/** Returns the visible buttons that are too small for a finger. */
const flatButtons = (page: Element) =>
  [...page.querySelectorAll('button')]
    .filter((button) => button.getClientRects().length && !(button.offsetWidth && button.offsetHeight))
    .map((button) => button.ariaLabel || button.className)

const textFields = 'input:not([readonly], [disabled], [type=checkbox], [type=radio], [type=password]), textarea'

/** Returns the texts in the fields of the page. With `typing` it first enters one in each, except for codes. */
async function textsIn(page: Element, { textFields, typing }: { textFields: string; typing: boolean }) {
  const fields = [...page.querySelectorAll<HTMLInputElement>(textFields)].filter((field) => field.offsetWidth)
  if (typing) {
    page.dispatchEvent(new Event('click'))
    for (const [i, field] of fields.entries()) {
      if (field.readOnly || field.getAttribute('autocomplete') === 'one-time-code') continue
      const { set } = Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value')!
      set!.call(field, String(138 + i))
      field.dispatchEvent(new Event('input', { bubbles: true }))
    }
    // Some fields correct what is typed.
    await new Promise((resolve) => setTimeout(resolve, 50))
  }
  return fields.map(({ value }) => value)
}

/** Late answers come when their page has been seen without them. */
let shown = Promise.withResolvers<void>()

const answers: Record<string, ((route: Route) => Promise<void>) | undefined> = {
  'its answers': undefined,
  'no answer': (route: Route) => route.abort(),
  'a refusal': (route: Route) => route.fulfill({ json: { code: 400, success: false, data: null, msg: '服务维护中' } }),
  'an empty answer': (route: Route) => route.fulfill({ json: { code: 200, success: true, data: null, msg: '' } }),
  'a list for every record': (route: Route) => route.fulfill({ json: { code: 200, success: true, data: [{}] } }),
  'a late answer': async (route: Route) => {
    await shown.promise
    await route.fallback().catch(() => {}) // the page has been closed
  },
  'records without a word': (route: Route) =>
    route.fulfill({ json: { code: 200, success: true, data: { id: '1', createTime: null, records: [{}] } } }),
}

for (const [what, answer] of Object.entries(answers))
  for (const area of areas)
    test(
      `with ${what} every page of ${area} shows text and stops loading`,
      {
        tag: answer ? [] : older,
      },
      async ({ page }) => {
        const list = pages.filter((path) => path.startsWith(`pages/${area}/`))
        test.setTimeout(20_000 + list.length * 4_000)
        await signIn(page)
        await page.goto('/#/pages/user/bind')
        if (answer) await page.route('**/api/**', answer)
        const main = page.getByRole('main')
        const missingPictures: string[] = []
        page.on('response', (response) => {
          if (response.status() === 404 && response.url().includes('/static/')) missingPictures.push(response.url())
        })
        let asked = 0
        page.on('request', (request) => (asked += Number(request.url().includes('/api/'))))
        for (const path of list) {
          asked = 0
          shown = Promise.withResolvers()
          await main.evaluate((before) => (before.ariaLabel = 'before'))
          await page.goto(`/#/${path}`)
          await expect(main, path).not.toHaveAccessibleName('before')
          await expect(main, path).not.toContainText(odd)
          shown.resolve()
          if (bare.includes(path)) continue
          await expect(page.getByLabel('加载中').filter({ visible: true }), path).toHaveCount(0)
          await expect(main, path).toContainText(/\p{Script=Han}{2}/u)
          await expect(main, path).not.toContainText(odd)
          expect(asked, `${path} asks without end`).toBeLessThan(20)
          // Records without text have nothing to tap.
          if (answer) continue
          expect(await main.evaluate(flatButtons), path).toEqual([])
          // What is typed is still there when the user comes back from another app.
          const typed = await main.evaluate(textsIn, { textFields, typing: true })
          if (!typed.length) continue
          await leaveApp(page)
          await expect.poll(() => main.evaluate(textsIn, { textFields, typing: false }), path).toEqual(typed)
        }
        if (!answer) expect(missingPictures).toEqual([])
      },
    )
