import { chromium } from '@playwright/test'
import { execFileSync } from 'node:child_process'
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

const run = (command: string, ...args: string[]) => execFileSync(command, args, { stdio: 'inherit' })
const canInstall = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')
function install(...packages: string[]) {
  run('apt-get', 'update', '-qq')
  run('apt-get', 'install', '-y', '-qq', ...packages)
}

/** Installs a browser if there is none: the distribution's package if possible, otherwise Playwright's own. */
export function ensureBrowser() {
  if (browserPath() || existsSync(chromium.executablePath())) return
  if (canInstall) install('chromium-headless-shell', 'fonts-noto-cjk', 'fonts-noto-color-emoji')
  else run('npx', 'playwright', 'install', '--with-deps', 'chromium')
}

const older = 'node_modules/.older'
export const olderChromium = resolve(older, 'chromium')

/** Installs Chromium 90 and the last Playwright that supports it. */
function installOlderChromium() {
  if (existsSync(olderChromium)) return true
  if (process.platform !== 'linux' || process.arch !== 'x64') return false
  mkdirSync(older, { recursive: true })
  writeFileSync(`${older}/package.json`, '{}')
  const packages = ['@playwright/test@1.48.2', 'chrome-aws-lambda@7.0.0']
  run(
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
  const packed = readFileSync(`${older}/node_modules/chrome-aws-lambda/bin/chromium.br`)
  writeFileSync(olderChromium, brotliDecompressSync(packed), { mode: 0o755 })
  return true
}

/** Installs the engine of Safari 16 with its WebDriver and video codecs. */
function installSafari() {
  const files = ['bin/cog', 'bin/WPEWebDriver', 'lib/x86_64-linux-gnu/gstreamer-1.0/libgstlibav.so']
  const isInstalled = () => files.every((file) => existsSync(`/usr/${file}`))
  const codecs = ['plugins-good', 'plugins-bad', 'libav'].map((name) => `gstreamer1.0-${name}`)
  if (!isInstalled() && canInstall) install('cog', 'wpewebkit-driver', ...codecs)
  return isInstalled()
}

/** Installs the engines of older phones and returns those that work on this machine: none without a network. */
export function installOlderEngines() {
  const engines = { chromium: installOlderChromium, safari: installSafari }
  const succeeds = (install: () => boolean) => {
    try {
      return install()
    } catch {
      return false
    }
  }
  // The tests in Safari's engine use the Playwright that is installed with Chromium.
  if (!succeeds(engines.chromium)) return []
  return Object.entries(engines).flatMap(([name, install]) => (succeeds(install) ? [name] : []))
}
