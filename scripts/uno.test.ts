import { createGenerator, presetWind3 } from 'unocss'
import { expect, test } from 'vitest'
import config from '../uno.config.ts'

// The build hands the same defaults to a configuration.
const uno = await createGenerator(config, { presets: [presetWind3()] })
const generate = (classes: string[]) => uno.generate(new Set(classes), { preflights: false })

test.each([
  ['font-34', 'font-size:calc(34 * var(--rpx)) !important;'],
  ['font-c-d5d', 'color:#d5d5d5 !important;'],
  ['font-c-5D7', 'color:#5D779C !important;'],
  ['y-color-6', 'color:#666666;'],
  ['y-color-bg-f', 'background-color:#ffffff;'],
  ['y-flex-12', 'flex:12;'],
  ['y-flex-nowrap', 'flex-wrap:nowrap;'],
  ['y-font-19', 'font-size:19px;'],
  ['y-font-20', 'font-size:calc(20 * var(--rpx));'],
  ['y-font-xl', 'font-size:calc(34 * var(--rpx));'],
  ['y-m-t-24', 'margin-top:calc(24 * var(--rpx)) !important;'],
  ['y-margin-top-24', 'margin-top:calc(24 * var(--rpx)) !important;'],
  ['y-p-30', 'padding:calc(30 * var(--rpx)) !important;'],
  ['y-p-l-base', 'padding-left:calc(24 * var(--rpx)) !important;'],
  ['y-radius-7', 'border-radius:calc(7 * var(--rpx)) !important;'],
])('%s sets %s', async (name, style) => {
  expect((await generate([name])).css).toContain(`.${name}{${style}}`)
})

test('there is no class outside the steps', async () => {
  const short = ['', '-l', '-t', '-r', '-b'].flatMap((side) => [`y-m${side}`, `y-p${side}`])
  const long = ['', '-left', '-top', '-right', '-bottom'].flatMap((side) => [`y-margin${side}`, `y-padding${side}`])
  const all = [...short, ...long].flatMap((name) => Array.from({ length: 101 }, (_, n) => `${name}-${n}`))
  const { matched } = await generate(all)
  expect(matched.size).toBe(20 * 49)
  expect(matched).not.toContain('y-m-7')

  const others =
    'font-21 font-44 y-font-8 y-font-51 y-flex-13 y-radius-81 y-m-04 y-m-left-4 y-margin-l-4 y-margin-left-sm'
  expect((await generate([...others.split(' '), 'y-m-sm', 'bov-04', 'p-4'])).matched).toEqual(new Set())
})

test('one side wins over all sides', async () => {
  const { css } = await generate(['y-m-t-0', 'y-margin-80'])
  expect(css.indexOf('y-m-t-0')).toBeGreaterThan(css.indexOf('y-margin-80'))
})
