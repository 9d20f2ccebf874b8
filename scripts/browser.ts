import { chromium } from '@playwright/test'
import { execFileSync } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { delimiter, join, resolve } from 'node:path'
import { brotliDecompressSync } from 'node:zlib'

// The first one has no window to draw: half the work on a machine that tests.
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
const macChrome = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'

/** A browser on this machine, or nothing: then Playwright takes its own. */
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

/** Sees to it that there is one: the distribution's package where it may be installed, else Playwright's own. */
export function bringBrowser() {
  if (browserPath() || existsSync(chromium.executablePath())) return
  if (canInstall) install('chromium-headless-shell', 'fonts-noto-cjk', 'fonts-noto-color-emoji')
  else run('npx', 'playwright', 'install', '--with-deps', 'chromium')
}

const older = 'node_modules/.older'
export const olderChromium = resolve(older, 'chromium')

/** Chromium 90, and the last Playwright that drives it. */
function bringOlderChromium() {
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

/** The engine of Safari 16, moved by that Playwright's tools, and what it plays videos with. */
function bringSafari() {
  const files = ['bin/cog', 'bin/WPEWebDriver', 'lib/x86_64-linux-gnu/gstreamer-1.0/libgstlibav.so']
  const isThere = () => files.every((file) => existsSync(`/usr/${file}`))
  const players = ['plugins-good', 'plugins-bad', 'libav'].map((name) => `gstreamer1.0-${name}`)
  if (!isThere() && canInstall) install('cog', 'wpewebkit-driver', ...players)
  return isThere()
}

/** Those engines of older phones that can be had on this machine; without a network it may be none. */
export function bringOlderEngines() {
  const engines = { chromium: bringOlderChromium, safari: bringSafari }
  const isHad = (bring: () => boolean) => {
    try {
      return bring()
    } catch {
      return false
    }
  }
  // Safari's is driven by the tools that come with the other one.
  return isHad(engines.chromium) ? Object.entries(engines).flatMap(([name, bring]) => (isHad(bring) ? [name] : [])) : []
}
