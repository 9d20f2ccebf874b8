import config from './playwright.config.ts'
import { olderChromium } from './scripts/browser.ts'

const args = ['--no-sandbox', '--disable-gpu', '--no-zygote', '--disable-background-networking']

/** Runs the same tests in the engines of older phones. Started by scripts/older.ts. */
export default {
  ...config,
  outputDir: `test-results/${process.env.ENGINE}`,
  workers: '50%',
  use: { ...config.use, launchOptions: { executablePath: olderChromium, args } },
}
