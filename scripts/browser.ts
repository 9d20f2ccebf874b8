import { execFileSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { chromium } from '@playwright/test'

// The first one has no window to draw: half the work on a machine that tests.
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
const macChrome = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'

/** A browser on this machine, or nothing: then Playwright takes its own. */
export const browserPath = () =>
  [
    ...(process.env.PATH ?? '').split(delimiter).flatMap((folder) => names.map((name) => join(folder, name))),
    macChrome,
  ].find(existsSync)

/** Sees to it that there is one: the distribution's package where it may be installed, else Playwright's own. */
export function bringBrowser() {
  if (browserPath() || existsSync(chromium.executablePath())) return
  const run = (command: string, ...args: string[]) => execFileSync(command, args, { stdio: 'inherit' })
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    run('apt-get', 'update', '-qq')
    run('apt-get', 'install', '-y', '-qq', 'chromium-headless-shell', 'fonts-noto-cjk', 'fonts-noto-color-emoji')
  } else run('npx', 'playwright', 'install', '--with-deps', 'chromium')
}
