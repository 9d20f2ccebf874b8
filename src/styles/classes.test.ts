// @vitest-environment node
import { globSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

test('a class is styled by one component: once shown, its styles hold everywhere', () => {
  const owners = new Map<string, string[]>()
  for (const file of globSync('src/**/*.vue')) {
    const [, styles = ''] = /<style>(.*?)<\/style>/s.exec(readFileSync(file, 'utf8')) ?? []
    const names = new Set(styles.match(/^\.[\w-]+(?= \{)/gm))
    for (const name of names) owners.set(name, [...(owners.get(name) ?? []), file])
  }
  expect(owners.size).toBeGreaterThan(100)
  expect([...owners].filter(([, files]) => files.length > 1)).toEqual([])
})
