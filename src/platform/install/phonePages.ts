import { WebView } from '@capacitor/core'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { loadAsync } from 'jszip'

const directory = Directory.LibraryNoCloud
/** The one place where the iOS shell looks for pages other than its own. */
const folder = 'ionic_built_snapshots'

/** Answers the folder with the archive's pages. Two folders take turns, so that the running pages stay whole. */
export async function unpack(archive: Blob): Promise<string> {
  const zip = await loadAsync(archive)
  if (!zip.file('index.html')) throw new Error('更新包里没有页面')
  const { path: running } = await WebView.getServerBasePath()
  const path = `${folder}/${running.endsWith('/a') ? 'b' : 'a'}`
  await Filesystem.rmdir({ path, directory, recursive: true }).catch(() => {})
  for (const file of Object.values(zip.files)) {
    if (file.dir) continue
    const data = await file.async('base64')
    await Filesystem.writeFile({ path: `${path}/${file.name}`, data, directory, recursive: true })
  }
  const { uri } = await Filesystem.getUri({ path, directory })
  return decodeURIComponent(new URL(uri).pathname)
}

/** Both calls go out before the shell loads the new pages and ends these. */
export const run = (path: string) => Promise.all([WebView.setServerBasePath({ path }), WebView.persistServerBasePath()])
