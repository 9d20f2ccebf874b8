import { confirm } from '../dialogs'
import { isPhone } from '../native'
import { keepPage } from '../pages'
import { storage } from '../storage'

/** Opens the system's installer for a new version of the native app. */
export async function installNative(file: Blob) {
  const { files } = await import('../files')
  const path = '_doc/package/kestova.apk'
  await files.write(path, file)
  await files.open(path)
}

interface NewPages {
  path: string
  /** Version of the native app that they need. */
  base: string
}

/** Installs new pages for the next start. Browsers always load the current ones. */
export async function installPages(archive: Blob, base: string) {
  if (!isPhone) return
  storage.remove('newPages')
  const { unpack } = await import('./phonePages')
  storage.set('newPages', { path: await unpack(archive), base } satisfies NewPages)
}

/** Returns true when newly installed pages replace the running ones. */
export async function runNewPages(base: string): Promise<boolean> {
  const pages = storage.get<NewPages>('newPages')
  if (!pages) return false
  storage.remove('newPages')
  if (pages.base !== base) return false
  await (await import('./phonePages')).run(pages.path)
  return true
}

/** Starts again at home. */
export const restart = () => location.replace(location.pathname)

const mainScript = /\/assets\/index-[^"]+\.js/
/**
 * Call when a script failed to load. After a release the old scripts are gone, and the browser has to reload the app.
 * Asks first, because a reload stops what is under way.
 */
export async function offerRestart(error: unknown): Promise<never> {
  const page = await fetch(location.pathname, { cache: 'no-cache' }).catch(() => undefined)
  const released = (await page?.text())?.match(mainScript)?.[0]
  const isOutdated = released && !document.querySelector(`script[src$="${released}"]`)
  if (!isOutdated || !(await confirm({ text: '应用已更新，重新打开后继续', confirmText: '重新打开' }))) throw error
  // Browsers don't store what pages keep while they unload.
  keepPage(true)
  location.reload()
  return new Promise(() => {})
}
