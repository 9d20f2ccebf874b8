import { WebView } from '@capacitor/core'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { loadAsync } from 'jszip'

const directory = Directory.LibraryNoCloud
/** Capacitor on iOS loads pages from this folder only. */
const folder = 'ionic_built_snapshots'

/** Returns the folder of the new pages. Two folders alternate, so that the running pages are not overwritten. */
export async function unpack(archive: Blob): Promise<string> {
  const zip = await loadAsync(archive)
  if (!zip.file('index.html')) throw new Error('更新包里没有页面')
  const { path: running } = await WebView.getServerBasePath()
  const path = running.includes(`${folder}/a`) ? `${folder}/b` : `${folder}/a`
  await Filesystem.rmdir({ path, directory, recursive: true }).catch(() => {})
  for (const file of Object.values(zip.files)) {
    if (file.dir) continue
    const data = await file.async('base64')
    await Filesystem.writeFile({ path: `${path}/${file.name}`, data, directory, recursive: true })
  }
  const { uri } = await Filesystem.getUri({ path, directory })
  return decodeURIComponent(new URL(uri).pathname)
}

/** Starts both calls at once, because the first one ends the running pages. */
export const run = (path: string) => Promise.all([WebView.setServerBasePath({ path }), WebView.persistServerBasePath()])
