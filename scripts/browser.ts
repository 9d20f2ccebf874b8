import { chromium } from '@playwright/test'
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { delimiter, join, resolve } from 'node:path'
import { brotliDecompressSync } from 'node:zlib'

// The headless shell comes first: without a window to draw it needs half the processor time.
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
const macChrome = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'

/** An installed browser, or `undefined` for Playwright's own. */
export const browserPath = () =>
  [
    ...(process.env.PATH ?? '').split(delimiter).flatMap((folder) => names.map((name) => join(folder, name))),
    macChrome,
  ].find(existsSync)

/** Whether it worked shows in what is installed afterwards. */
async function run(command: string, ...args: string[]) {
  console.log(`> ${command} ${args.join(' ')}`)
  await once(spawn(command, args, { stdio: 'ignore' }), 'close')
}
const canInstall = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')
async function install(...packages: string[]) {
  await run('apt-get', 'update', '-qq')
  await run('apt-get', 'install', '-y', '-qq', ...packages)
}

async function browserStarts() {
  const browser = await chromium.launch({ executablePath: browserPath() }).catch(() => undefined)
  await browser?.close()
  return !!browser
}

/**
 * Installs a browser if none starts: the distribution's package if possible, otherwise Playwright's own, which may lack
 * system libraries. Returns whether there is one now.
 */
export async function ensureBrowser() {
  if (await browserStarts()) return true
  if (canInstall) await install('chromium-headless-shell', 'fonts-noto-cjk', 'fonts-noto-color-emoji')
  else await run('npx', 'playwright', 'install', 'chromium')
  return browserStarts()
}

const older = 'node_modules/.older'
export const olderChromium = resolve(older, 'chromium')

/** Installs Chromium 90 and the last Playwright that supports it. */
async function installOlderChromium() {
  if (existsSync(olderChromium)) return true
  if (process.platform !== 'linux' || process.arch !== 'x64') return false
  mkdirSync(older, { recursive: true })
  writeFileSync(`${older}/package.json`, '{}')
  const packages = ['@playwright/test@1.48.2', 'chrome-aws-lambda@7.0.0']
  await run(
    'npm',
    'install',
    '--prefix',
    older,
    '--ignore-scripts',
    '--legacy-peer-deps',
    '--no-audit',
    '--silent',
    ...packages,
  )
  const packed = `${older}/node_modules/chrome-aws-lambda/bin/chromium.br`
  if (!existsSync(packed)) return false
  writeFileSync(olderChromium, brotliDecompressSync(readFileSync(packed)), { mode: 0o755 })
  return true
}

/** Installs the engine of Safari 16 with its WebDriver and video codecs. */
async function installSafari() {
  const files = ['bin/cog', 'bin/WPEWebDriver', 'lib/x86_64-linux-gnu/gstreamer-1.0/libgstlibav.so']
  const isInstalled = () => files.every((file) => existsSync(`/usr/${file}`))
  const codecs = ['plugins-good', 'plugins-bad', 'libav'].map((name) => `gstreamer1.0-${name}`)
  if (!isInstalled() && canInstall) await install('cog', 'wpewebkit-driver', ...codecs)
  return isInstalled()
}

/** Installs the engines of older phones and returns those that work on this machine: none without a network. */
export async function installOlderEngines() {
  // The tests in Safari's engine use the Playwright that is installed with Chromium.
  if (!(await installOlderChromium())) return []
  return (await installSafari()) ? ['chromium', 'safari'] : ['chromium']
}
