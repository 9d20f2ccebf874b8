import { defineConfig, presetIcons, transformerDirectives, type CSSObject, type Rule } from 'unocss'

const range = (from: number, to: number, step = 1) =>
  Array.from({ length: (to - from) / step + 1 }, (_, i) => from + i * step)
const rpx = (n: number | string) => `calc(${n} * var(--rpx))`
/** Wins over every other rule and over the element's own style. */
const firm = (value: string) => `${value} !important`

/** One class for each value, and none for any other. */
const family = (name: string, values: (number | string)[], style: (value: string) => CSSObject): Rule => [
  new RegExp(`^${name}-(${values.join('|')})$`),
  ([, value]) => style(value!),
]

const colours = '#222222 #666666 #999999 #aaaaaa #cccccc #d5d5d5 #eeeeee #f7f7f7 #ff4e00 #5D779C'.split(' ')
const greys = [...'03269fcea']
const named = { xs: 22, sm: 26, base: 28, lg: 30, xl: 34 }

const steps = range(0, 80).filter((n) => n % 2 === 0 || n % 5 === 0)
const namedSteps = { sm: 16, base: 24, lg: 32 }
const sides = Object.entries({ l: 'left', t: 'top', r: 'right', b: 'bottom' })

/** A side's classes come after those for all sides, so that they win. */
const spacing = (short: string, property: string): Rule[] => [
  family(`y-(?:${short}|${property})`, steps, (n) => ({ [property]: firm(rpx(n)) })),
  ...sides.flatMap(([letter, side]): Rule[] => [
    family(`y-(?:${short}-${letter}|${property}-${side})`, steps, (n) => ({ [`${property}-${side}`]: firm(rpx(n)) })),
    ...Object.entries(namedSteps).map(([name, n]): Rule => [
      `y-${short}-${letter}-${name}`,
      { [`${property}-${side}`]: firm(rpx(n)) },
    ]),
  ]),
]

export default defineConfig({
  presets: [
    presetIcons({
      extraProperties: {
        display: 'inline-block',
        flex: 'none',
        // Chinese characters are centred higher than `middle`, which goes by the small Latin letters.
        'vertical-align': '-0.125em',
        // Its mask lifts an icon above a button that covers the whole row.
        'pointer-events': 'none',
      },
    }),
  ],
  transformers: [transformerDirectives()],
  rules: [
    family('font', range(20, 42, 2), (n) => ({ 'font-size': firm(rpx(n)) })),
    family('font-w', [500, 600, 700, 800], (weight) => ({ 'font-weight': weight })),
    ...colours.map((colour): Rule => [`font-c-${colour.slice(1, 4)}`, { color: firm(colour) }]),
    family('bov', ['01', '02', '03'], (lines) => ({
      display: '-webkit-box',
      overflow: 'hidden',
      'text-overflow': 'ellipsis',
      '-webkit-box-orient': 'vertical',
      '-webkit-line-clamp': Number(lines),
    })),
    family('y-color', greys, (digit) => ({ color: `#${digit.repeat(6)}` })),
    family('y-color-bg', greys, (digit) => ({ 'background-color': `#${digit.repeat(6)}` })),
    ['flex', { display: 'flex' }],
    ['flex-wrap', { display: 'flex', 'flex-wrap': 'wrap' }],
    [
      'public-btn',
      {
        height: rpx(90),
        'font-size': rpx(32),
        'line-height': rpx(90),
        color: '#ffffff',
        'text-align': 'center',
        background: '#4A87FF',
        'border-radius': rpx(50),
      },
    ],
    family('y-font-w', [500, 600], (weight) => ({ 'font-weight': weight })),
    ['y-flex', { display: 'flex', 'flex-direction': 'row', 'align-items': 'center' }],
    family('y-flex', ['wrap', 'nowrap'], (wrap) => ({ 'flex-wrap': wrap })),
    ['y-col-center', { 'align-items': 'center' }],
    ['y-col-top', { 'align-items': 'flex-start' }],
    ['y-col-bottom', { 'align-items': 'flex-end' }],
    ['y-row-center', { 'justify-content': 'center' }],
    ['y-row-left', { 'justify-content': 'flex-start' }],
    ['y-row-right', { 'justify-content': 'flex-end' }],
    family('y-row', ['between', 'around'], (space) => ({ 'justify-content': `space-${space}` })),
    ['y-col-none', { flex: 'none' }],
    ['y-flex-shrink', { 'flex-shrink': 0 }],
    family('y-text', ['left', 'center', 'right'], (side) => ({ 'text-align': side })),
    ['y-flex-col', { display: 'flex', 'flex-direction': 'column' }],
    ['y-text-through', { 'text-decoration': 'line-through' }],
    family('y-flex', range(0, 12), (weight) => ({ flex: weight })),
    family('y-font', range(9, 19), (n) => ({ 'font-size': `${n}px` })),
    family('y-font', range(20, 50), (n) => ({ 'font-size': rpx(n) })),
    ...Object.entries(named).map(([name, n]): Rule => [`y-font-${name}`, { 'font-size': rpx(n) }]),
    ...spacing('m', 'margin'),
    ...spacing('p', 'padding'),
    family('y-radius', range(0, 80), (n) => ({ 'border-radius': firm(rpx(n)) })),
    ['tip-img-class', { color: '#FF0000' }],
    ['yingshi-class', { padding: rpx(20) }],
  ],
})
