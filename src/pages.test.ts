// @vitest-environment node
import { existsSync, globSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { pageTitles } from './pages'

test('every page of the table has its file, and every address that the app or a record opens is in the table', () => {
  const fileless = Object.entries(pageTitles).filter(([path]) => !existsSync(`src/${path}.vue`))
  expect(fileless.filter(([, title]) => title !== '会话列表')).toEqual([])

  const named = new Map<string, string>()
  for (const file of globSync('{src,service}/**/*.{ts,vue,txt}', { exclude: ['**/*.test.ts'] }))
    for (const [, path] of readFileSync(file, 'utf8').matchAll(/['"`]\/?(pages\/[\w/-]+\w)(?=['"`?])/g))
      named.set(path!, file)
  expect(named.size).toBeGreaterThan(200)
  const pages = Object.keys(pageTitles)
  const leads = (path: string) => pages.some((page) => page === path || page.startsWith(`${path}/`))
  // The payment service knows home by an older name.
  expect([...named].filter(([path]) => !leads(path) && path !== 'pages/tabbar/home/home')).toEqual([])
})
