import { defineConfig } from '@playwright/test'
import { browserPath } from './scripts/browser.ts'

const port = process.env.TEST_PORT ?? 8111

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  workers: '100%',
  forbidOnly: !!process.env.CI,
  retries: process.env.CI ? 1 : 0,
  timeout: 60_000,
  expect: { timeout: 7_000 },
  webServer: {
    command: 'node service/index.ts',
    // Nothing is tried out on a real service. Its times are China's, wherever its machine and the phones are.
    env: { SERVICE: '', PORT: String(port), TZ: 'UTC' },
    url: `http://localhost:${port}`,
  },
  use: {
    reuseContext: true,
    baseURL: `http://localhost:${port}`,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Pacific/Kiritimati',
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: browserPath(),
      args: ['--disable-background-networking', '--disable-component-update'],
    },
  },
})
