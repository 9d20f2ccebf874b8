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

test("a component's styles don't affect other components", () => {
  const leaks: string[] = []
  for (const { file, content, scoped } of components) {
    const { code } = compileStyle({ source: content, filename: file, id: 'data-v-own', scoped })
    postcss.parse(code).walkRules(({ parent, selectors }) => {
      const steps = parent?.type === 'atrule' && 'name' in parent && parent.name.endsWith('keyframes')
      if (!steps) leaks.push(...selectors.filter((one) => !one.includes('[data-v-own]')).map((one) => `${file} ${one}`))
    })
  }
  expect(leaks).toEqual([])
})

const { properties, selectors, types, 'at-rules': atRules } = bcd.css as Record<string, Record<string, Identifier>>
const isMissing = (feature?: Identifier) => !!feature?.__compat && isUnsupported(feature.__compat)
const units: Record<string, string> = {
  dv: 'viewport_percentage_units_dynamic',
  sv: 'viewport_percentage_units_small',
  lv: 'viewport_percentage_units_large',
  cq: 'container_query_length_units',
}
/** Older browsers can ignore these. */
const optional =
  /^(backface-visibility|contain.*|content-visibility|cursor|mix-blend-mode|outline|overflow-anchor|overscroll-behavior|print-color-adjust|resize|scroll-behavior|scrollbar-width|text-wrap)$/
/** src/olderPhones.ts has a fallback. */
const polyfilled = ['overflow-wrap: anywhere']

/** Finds CSS that the oldest phones don't support. Ignores `@supports` rules and declarations with a fallback before them. */
function unsupported(text: string) {
  const root = postcss.parse(text.replace(/url\([^)]*\)/g, ''))
  root.walkAtRules('supports', (rule) => void rule.remove())
  const found: string[] = []
  const check = (css: string, feature?: Identifier) =>
    isMissing(feature) && !polyfilled.includes(css) && found.push(css)
  root.walkAtRules(({ name }) => void check(`@${name}`, atRules![name]))
  root.walkRules(({ selector }) => {
    for (const [, name = ''] of selector.matchAll(/(?<!:):([\w-]+)/g)) check(`:${name}`, selectors![name])
  })
  root.walkDecls((declaration) => {
    const { prop, value } = declaration
    const before = declaration.prev()
    if (optional.test(prop) || (before?.type === 'decl' && before.prop === prop)) return
    check(prop, properties![prop])
    for (const [word] of value.matchAll(/(?<![\w-])[a-z][\w-]*/g)) check(`${prop}: ${word}`, properties![prop]?.[word])
    for (const [, name = ''] of value.matchAll(/([\w-]+)\(/g)) check(`${name}()`, types!.color![name] ?? types![name])
    for (const [length, unit = ''] of value.matchAll(/\d([a-z]+)/g))
      check(length, types!.length![units[unit.slice(0, 2)] ?? unit])
  })
  return found
}

test('the oldest phones support all styles', () => {
  const files = ['src/**/*.css', 'node_modules/vant/es/*/index.css', 'node_modules/leaflet/dist/leaflet.css']
  const stylesheets = [...components, ...globSync(files).map((file) => ({ file, content: readFileSync(file, 'utf8') }))]
  expect(stylesheets.flatMap(({ file, content }) => unsupported(content).map((css) => `${css}  ${file}`))).toEqual([])
})

const read = (files: string) => globSync(files).map((file) => readFileSync(file, 'utf8'))
const namesIn = (texts: string[], name: RegExp) =>
  texts.flatMap((text) => Array.from(text.matchAll(name), (match) => match[1]))
const app = read('{src,service}/**/*.{vue,css,html,ts}')
const vant = read('node_modules/vant/es/*/index.css')

test.each([
  ['icon', /\bi-ph-([\w-]+)/g, namesIn(read('node_modules/@iconify-json/ph/icons.json'), /^\t\t"([\w-]+)": \{/gm)],
  ['icon for Vant', /\s(?:\w+-)?icon="([\w-]+)"/g, namesIn(app, /\.van-icon-([\w-]+)/g)],
  [
    'picture',
    /["'`(]\/static\/([\w./-]+\.(?:jpg|png|svg))/g,
    namesIn(read('look/pictures/pictures.tsv'), /^(.+?)\t/gm),
  ],
  ['style token', /var\((--[\w-]+)/g, namesIn([...app, ...vant], /(--[\w-]+)'?:/g)],
])('each %s that the app names exists', (_, used, known) => {
  expect(namesIn(app, used).filter((name) => !known.includes(name))).toEqual([])
})
