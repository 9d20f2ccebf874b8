import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import { globSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import unocss from 'unocss/vite'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { floorTarget } from './scripts/floor.ts'
import {
  firstScreen,
  lightKit,
  lazyPictures,
  localService,
  named,
  olderPhones,
  ownSheets,
  packed,
  patched,
  rpx,
} from './scripts/vitePlugins.ts'

const source = fileURLToPath(new URL('src', import.meta.url))

export default defineConfig({
  plugins: [
    vue({
      features: { optionsAPI: false },
      template: { compilerOptions: { nodeTransforms: [lazyPictures, ownSheets] } },
    }),
    unocss(),
    components({ dirs: [], dts: false, resolvers: [VantResolver({ importStyle: !process.env.VITEST })] }),
    patched(),
    firstScreen,
    olderPhones,
    packed,
    named,
    localService(),
  ],
  // scripts/settings.ts has read them.
  envDir: false,
  resolve: {
    alias: [
      { find: '@', replacement: source },
      { find: /^\.\.\/\.\.\/icon\/index\.css$/, replacement: `${source}/styles/kitIcons.css` },
    ],
  },
  css: { postcss: { plugins: [rpx, lightKit] } },
  // Found one by one, each would have the page loaded again.
  optimizeDeps: {
    include: ['vant/es', ...globSync('vant/es/*/style', { cwd: 'node_modules' }).map((kept) => `${kept}/index`)],
  },
  build: {
    target: floorTarget,
    reportCompressedSize: false,
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      transform: { assumptions: { setPublicClassFields: true } },
      // One that nobody uses may be beyond what an older phone can read.
      treeshake: { manualPureFunctions: ['RegExp'] },
      output: {
        codeSplitting: {
          groups: [
            // A weak signal is slow to fetch each file: home comes in one, what pages share in another, an area in a third.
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
    // The service's times are China's wherever a phone is.
    env: { TZ: 'Pacific/Kiritimati' },
    silent: 'passed-only',
  },
})
