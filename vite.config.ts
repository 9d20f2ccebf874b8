import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import { globSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import unocss from 'unocss/vite'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { buildTarget } from './scripts/oldestBrowsers.ts'
import {
  compressed,
  firstScreen,
  lowerVantSpecificity,
  lazyPictures,
  localService,
  olderPhones,
  pageQueries,
  patched,
  rpx,
  sampleWarning,
  scopedPopups,
} from './scripts/vitePlugins.ts'

const source = fileURLToPath(new URL('src', import.meta.url))

export default defineConfig({
  plugins: [
    vue({
      features: { optionsAPI: false },
      template: { compilerOptions: { nodeTransforms: [lazyPictures, scopedPopups] } },
    }),
    unocss(),
    components({ dirs: [], dts: false, resolvers: [VantResolver({ importStyle: !process.env.VITEST })] }),
    patched(),
    firstScreen,
    olderPhones,
    compressed,
    sampleWarning,
    localService(),
    pageQueries,
  ],
  // scripts/settings.ts reads the .env files.
  envDir: false,
  resolve: {
    alias: [
      { find: '@', replacement: source },
      { find: /^\.\.\/\.\.\/icon\/index\.css$/, replacement: `${source}/styles/kitIcons.css` },
    ],
  },
  css: { postcss: { plugins: [rpx, lowerVantSpecificity] } },
  // If Vite discovered them one by one, it would reload the page each time.
  optimizeDeps: {
    include: ['vant/es', ...globSync('vant/es/*/style', { cwd: 'node_modules' }).map((kept) => `${kept}/index`)],
  },
  build: {
    target: buildTarget,
    reportCompressedSize: false,
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      transform: { assumptions: { setPublicClassFields: true } },
      // An unused regular expression is dropped: older phones may not be able to parse it.
      treeshake: { manualPureFunctions: ['RegExp'] },
      output: {
        codeSplitting: {
          groups: [
            // Each request is slow on a weak signal: one file for home, one for what pages share, one for each area.
            { name: 'app', test: /^(?!.*olderPhones)/, tags: ['$initial'], priority: 4 },
            { name: 'homeSections', test: 'pages/home/ui/homeSections', priority: 3 },
            { name: 'shared', minShareCount: 12, priority: 2 },
            { name: 'parts', test: /\/src\/(?!pages\/)|\/vant\//, minShareCount: 2, priority: 1 },
            { name: (id) => id.match(/\/src\/pages\/([^/]+)\//)?.[1] ?? null },
          ],
        },
      },
      checks: { bundlerTimings: false },
    },
  },
  test: {
    environment: 'happy-dom',
    include: ['{src,service,scripts}/**/*.test.ts'],
    // The service sends times in China's time zone: a phone far from it shows whether they are read so.
    env: { TZ: 'Pacific/Kiritimati' },
    silent: 'passed-only',
  },
})
