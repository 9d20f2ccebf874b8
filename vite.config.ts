import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import { fileURLToPath } from 'node:url'
import unocss from 'unocss/vite'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { firstScreen, lazyPictures, localService, packed, rpx } from './scripts/vitePlugins.ts'

export default defineConfig({
  plugins: [
    vue({
      features: { optionsAPI: false },
      template: { compilerOptions: { nodeTransforms: [lazyPictures] } },
    }),
    unocss(),
    components({ dirs: [], dts: false, resolvers: [VantResolver({ importStyle: false })] }),
    firstScreen,
    packed,
    localService(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  css: { postcss: { plugins: [rpx] } },
  build: {
    target: 'es2022',
    reportCompressedSize: false,
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            // What home needs comes in one file, what many pages share in another: a weak signal is slow to fetch each.
            { name: 'app', tags: ['$initial'], priority: 1 },
            { name: 'shared', minShareCount: 12 },
          ],
        },
      },
      checks: { bundlerTimings: false },
    },
  },
  test: { environment: 'happy-dom', include: ['{src,service,scripts}/**/*.test.ts'] },
})
