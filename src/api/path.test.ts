/*
 * Gathers endpoint paths from the api modules and checks them, along with sample file names,
 * against `isPlain`.
 */
import { expect, test } from 'vitest'
import { isPlain } from './path'

const pathsIn = (value: unknown): string[] =>
  typeof value === 'string' ? [value] : value && typeof value === 'object' ? Object.values(value).flatMap(pathsIn) : []

test('all calls of the app and files with usual names have plain paths', () => {
  // Eager loading yields the modules themselves; `pathsIn` would skip lazy loader functions.
  const calls = pathsIn(import.meta.glob(['./*.ts', '!./*.test.ts'], { eager: true })).filter((text) =>
    text.startsWith('/api/'),
  )
  // Without this, an empty glob would pass the final check.
  expect(calls.length).toBeGreaterThan(400)
  const names = [
    '《安全检查标准》（2026版）.pdf',
    '黔建字〔2026〕12号.pdf',
    '3#楼-结算 v2(1).xlsx',
    '100㎡户型.dwg',
    '1～3号楼「竣工」！.pdf',
    '合同[1].doc',
    '塔吊@2x.jpg!small',
    'قۇرۇلۇش.pdf',
  ]
  const files = names.map((name) => `/api/files/${encodeURIComponent(name)}`)
  // `isPlain` rejects "?", so the query is cut off first.
  expect([...calls, ...files].filter((path) => !isPlain(path.split('?')[0]!))).toEqual([])
})
