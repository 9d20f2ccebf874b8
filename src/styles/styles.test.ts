// @vitest-environment node
import bcd, { type Identifier } from '@mdn/browser-compat-data' with { type: 'json' }
import { globSync, readFileSync } from 'node:fs'
import postcss from 'postcss'
import { expect, test } from 'vitest'
import { compileStyle, parse } from 'vue/compiler-sfc'
import { isUnsupported } from '../../scripts/isUnsupported.ts'

const components = globSync('src/**/*.vue').flatMap((file) =>
  parse(readFileSync(file, 'utf8')).descriptor.styles.map((style) => ({ file, ...style })),
)

test("a component's styles reach nothing outside it", () => {
  const reaching: string[] = []
  for (const { file, content, scoped } of components) {
    const { code } = compileStyle({ source: content, filename: file, id: 'data-v-own', scoped })
    postcss.parse(code).walkRules(({ parent, selectors }) => {
      const steps = parent?.type === 'atrule' && 'name' in parent && parent.name.endsWith('keyframes')
      if (!steps)
        reaching.push(...selectors.filter((one) => !one.includes('[data-v-own]')).map((one) => `${file} ${one}`))
    })
  }
  expect(reaching).toEqual([])
})

const { properties, selectors, types, 'at-rules': atRules } = bcd.css as Record<string, Record<string, Identifier>>
const lacks = (place?: Identifier) => !!place?.__compat && isUnsupported(place.__compat)
const units: Record<string, string> = {
  dv: 'viewport_percentage_units_dynamic',
  sv: 'viewport_percentage_units_small',
  lv: 'viewport_percentage_units_large',
  cq: 'container_query_length_units',
}
/** Where they are unknown, nothing is missed. */
const extras =
  /^(backface-visibility|contain.*|content-visibility|cursor|mix-blend-mode|outline|overflow-anchor|overscroll-behavior|print-color-adjust|resize|scroll-behavior|scrollbar-width|text-wrap)$/
/** src/olderPhones.ts helps them. */
const helped = ['overflow-wrap: anywhere']

/** What the oldest phones do not understand, unless it is asked for or the line before says it in older words. */
function beyond(text: string) {
  const root = postcss.parse(text.replace(/url\([^)]*\)/g, ''))
  root.walkAtRules('supports', (asked) => void asked.remove())
  const found: string[] = []
  const look = (what: string, place?: Identifier) => lacks(place) && !helped.includes(what) && found.push(what)
  root.walkAtRules(({ name }) => void look(`@${name}`, atRules![name]))
  root.walkRules(({ selector }) => {
    for (const [, name = ''] of selector.matchAll(/(?<!:):([\w-]+)/g)) look(`:${name}`, selectors![name])
  })
  root.walkDecls((line) => {
    const { prop, value } = line
    const before = line.prev()
    if (extras.test(prop) || (before?.type === 'decl' && before.prop === prop)) return
    look(prop, properties![prop])
    for (const [word] of value.matchAll(/(?<![\w-])[a-z][\w-]*/g)) look(`${prop}: ${word}`, properties![prop]?.[word])
    for (const [, name = ''] of value.matchAll(/([\w-]+)\(/g)) look(`${name}()`, types!.color![name] ?? types![name])
    for (const [length, unit = ''] of value.matchAll(/\d([a-z]+)/g))
      look(length, types!.length![units[unit.slice(0, 2)] ?? unit])
  })
  return found
}

test('the oldest phones understand all styles', () => {
  const files = ['src/**/*.css', 'node_modules/vant/es/*/index.css', 'node_modules/leaflet/dist/leaflet.css']
  const sheets = [...components, ...globSync(files).map((file) => ({ file, content: readFileSync(file, 'utf8') }))]
  expect(sheets.flatMap(({ file, content }) => beyond(content).map((what) => `${what}  ${file}`))).toEqual([])
})
