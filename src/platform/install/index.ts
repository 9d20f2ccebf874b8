import { confirm } from '../dialogs'
import { isPhone } from '../native'
import { storage } from '../storage'

/** Hands a native package to the system's own installer; a browser saves it. */
export async function installNative(file: Blob) {
  const { files } = await import('../files')
  const path = '_doc/package/kestova.apk'
  await files.write(path, file)
  await files.open(path)
}

interface NewPages {
  path: string
  /** Version of the native package that they were made for. */
  base: string
}

/** Lays new pages beside the present ones; the next start runs them. A browser gets its pages from the service. */
export async function installPages(archive: Blob, base: string) {
  if (!isPhone) return
  storage.remove('newPages')
  const { unpack } = await import('./phonePages')
  storage.set('newPages', { path: await unpack(archive), base } satisfies NewPages)
}

/** At the start: true when newly installed pages take over from these. */
export async function runNewPages(base: string): Promise<boolean> {
  const pages = storage.get<NewPages>('newPages')
  if (!pages) return false
  storage.remove('newPages')
  if (pages.base !== base) return false
  await (await import('./phonePages')).run(pages.path)
  return true
}

/** Without the address of the page that asked for it. */
export const restart = () => location.replace(location.pathname)

const mainScript = /\/assets\/index-[^"]+\.js/
/**
 * For code that did not come: a browser that stayed open through a release asks for files that are gone. It has to begin
 * anew, which costs what was typed, so the person says when.
 */
export async function askForRelease(error: unknown): Promise<never> {
  const page = await fetch(location.pathname, { cache: 'no-cache' }).catch(() => undefined)
  const released = (await page?.text())?.match(mainScript)?.[0]
  const isOld = released && !document.querySelector(`script[src$="${released}"]`)
  if (!isOld || !(await confirm({ text: '应用已更新，重新打开后继续', confirmText: '重新打开' }))) throw error
  location.reload()
  return new Promise(() => {})
}
