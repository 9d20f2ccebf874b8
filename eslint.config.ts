import perfectionist from 'eslint-plugin-perfectionist'
import vue from 'eslint-plugin-vue'
import scopedCss from 'eslint-plugin-vue-scoped-css'
import { defineConfig } from 'eslint/config'
import ts from 'typescript-eslint'

// Each floor of src/ uses the floors below it, never those above.
const floors = ['platform', 'config', 'api', 'utils', 'store', 'composables', 'components', 'pages']
const floorRules = floors.slice(0, -1).map((floor, i) => ({
  files: [`src/${floor}/**/*.{ts,vue}`],
  rules: {
    'no-restricted-imports': [
      'error',
      { patterns: [{ regex: `(^@|\\.\\.)/(${floors.slice(i + 1).join('|')})/`, message: `lies above ${floor}` }] },
    ] as ['error', object],
  },
}))

// The phone may stand in another zone than the service, whose times are China's.
const phoneZone = [
  "NewExpression[callee.name='Date'][arguments.length=1]",
  "CallExpression[callee.object.name='Date'][callee.property.name='parse']",
  'CallExpression[callee.property.name=/^([gs]et(FullYear|Month|Date|Day|Hours|Minutes)|toLocale\\w*)$/]',
].map((selector) => ({ selector, message: 'Times and days are those of utils/chinaTime.' }))

export default defineConfig(
  { ignores: ['dist', 'look', 'public', 'android', 'ios'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  scopedCss.configs.base,
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    plugins: { perfectionist },
    rules: {
      'perfectionist/sort-imports': [
        'error',
        {
          internalPattern: ['^@/'],
          groups: ['side-effect', ['builtin', 'external'], 'internal', ['parent', 'sibling', 'index']],
          newlinesBetween: 0,
        },
      ],
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/no-v-html': 'error',
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      // Styles that meet no element of their own component: those of a child need :deep().
      'vue-scoped-css/no-unused-selector': 'error',
      // Prettier settles the layout.
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
    },
  },
  ...floorRules,
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts', 'src/utils/chinaTime.ts'],
    rules: { 'no-restricted-syntax': ['error', ...phoneZone] },
  },
)
