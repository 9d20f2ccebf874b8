// @vitest-environment node
import { globSync, readFileSync } from 'node:fs'
import postcss from 'postcss'
import { expect, test } from 'vitest'
import { compileStyle, parse } from 'vue/compiler-sfc'

test("a component's styles reach nothing outside it", () => {
  const reaching: string[] = []
  for (const filename of globSync('src/**/*.vue'))
    for (const { content, scoped } of parse(readFileSync(filename, 'utf8')).descriptor.styles) {
      const { code } = compileStyle({ source: content, filename, id: 'data-v-own', scoped })
      postcss.parse(code).walkRules(({ parent, selectors }) => {
        const steps = parent?.type === 'atrule' && 'name' in parent && parent.name.endsWith('keyframes')
        if (!steps)
          reaching.push(...selectors.filter((one) => !one.includes('[data-v-own]')).map((one) => `${filename} ${one}`))
      })
    }
  expect(reaching).toEqual([])
})
