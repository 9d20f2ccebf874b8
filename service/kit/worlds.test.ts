// @vitest-environment node
import { expect, test } from 'vitest'
import { records, worldOf } from './worlds.ts'

test('worlds that nobody uses any more make room; the one in use and the nameless one keep their records', () => {
  const posts = records(() => ['seeded'])
  for (const name of ['', 'in use', 'left']) posts(worldOf(name)).push('added')
  for (let i = 0; i < 62; i++) posts(worldOf(i % 2 ? 'in use' : `another ${i}`))
  expect(['', 'in use', 'left'].map((name) => posts(worldOf(name)).length)).toEqual([2, 2, 1])
})
