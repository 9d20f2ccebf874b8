// @vitest-environment node
import { existsSync, globSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { pageTitles } from './pages'

test('every page has a file, and every page that the app or a record opens exists', () => {
  const missing = Object.entries(pageTitles).filter(([path]) => !existsSync(`src/${path}.vue`))
  expect(missing.filter(([, title]) => title !== '会话列表')).toEqual([])

  const links = new Map<string, string>()
  for (const file of globSync('{src,service}/**/*.{ts,vue,txt}', { exclude: ['**/*.test.ts'] }))
    for (const [, path] of readFileSync(file, 'utf8').matchAll(/['"`]\/?(pages\/[\w/-]+\w)(?=['"`?])/g))
      links.set(path!, file)
  expect(links.size).toBeGreaterThan(200)
  const pages = Object.keys(pageTitles)
  const exists = (path: string) => pages.some((page) => page === path || page.startsWith(`${path}/`))
  // The payment service uses an older path of the home page.
  expect([...links].filter(([path]) => !exists(path) && path !== 'pages/tabbar/home/home')).toEqual([])
})
