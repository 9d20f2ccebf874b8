import { isPhone } from './native'
import { storage } from './storage'

/** Hands a native package to the system's own installer; a browser saves it. */
export async function installNative(file: Blob) {
  const { files } = await import('./files')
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
