import { globSync } from 'node:fs'
import type { Route } from '@playwright/test'
import { expect, signIn, test } from './kit'

const pages = globSync('src/pages/**/*.vue')
  .filter((file) => !file.includes('/ui/'))
  .map((file) => file.slice('src/'.length, -'.vue'.length))
  .sort()
const areas = new Set(pages.map((page) => page.split('/')[1]!))

/** Pages without a word of their own, and one that leaves by itself when it is opened without a release. */
const bare = ['pages/user/bind', 'pages/my/wallet/history', 'pages/index/app-update']

const answers = {
  'no answer': (route: Route) => route.abort(),
  'a refusal': (route: Route) => route.fulfill({ json: { code: 400, success: false, data: null, msg: '服务维护中' } }),
  'an empty answer': (route: Route) => route.fulfill({ json: { code: 200, success: true, data: null, msg: '' } }),
  'a list for every record': (route: Route) => route.fulfill({ json: { code: 200, success: true, data: [{}] } }),
  'records without a word': (route: Route) =>
    route.fulfill({ json: { code: 200, success: true, data: { id: '1', createTime: null, records: [{}] } } }),
}

for (const [what, answer] of Object.entries(answers))
  for (const area of areas)
    test(`with ${what} every page of ${area} says something and waits for nothing`, async ({ page }) => {
      const list = pages.filter((path) => path.startsWith(`pages/${area}/`))
      test.setTimeout(20_000 + list.length * 4_000)
      await signIn(page)
      await page.goto('/#/pages/user/bind')
      await page.route('**/api/**', answer)
      for (const path of list) {
        await page.goto(`/#/${path}`)
        if (bare.includes(path)) continue
        await expect(page.getByLabel('加载中').filter({ visible: true }), path).toHaveCount(0)
        await expect(page.getByRole('main'), path).toContainText(/\p{Script=Han}{2}/u)
        await expect(page.getByRole('main'), path).not.toContainText(/NaN|undefined|null|\[object/)
      }
    })
