import { Capacitor } from '@capacitor/core'
import { FileViewer } from '@capacitor/file-viewer'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { systemName } from '../native'
import type { StoredFile } from './storedFile'

/** Belongs to the app, but other apps can open its files. */
const directory = Directory.External
/** Where Capacitor lets Android's camera store photos for the app. */
const photos = 'Pictures/'

const base64 = (piece: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).replace(/.*,/, ''))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(piece)
  })

/** Phones run out of memory when a large document is converted to text as a whole. */
const pieceSize = 3 * 2 ** 20
const unfinished = '.part'

export async function write(path: string, file: Blob) {
  const part = { path: path + unfinished, directory }
  for (let at = 0; at < file.size; at += pieceSize) {
    const data = await base64(file.slice(at, at + pieceSize))
    if (at) await Filesystem.appendFile({ ...part, data })
    else await Filesystem.writeFile({ ...part, data, recursive: true })
  }
  await remove(path).catch(() => {}) // usually there is no older file
  await Filesystem.rename({ from: part.path, to: path, directory, toDirectory: directory })
}

export const remove = (path: string) => Filesystem.deleteFile({ path, directory })

export const uriOf = async (path: string) => (await Filesystem.getUri({ path, directory })).uri

export async function read(path: string): Promise<Blob> {
  // Without the host, the request goes to the app's own server.
  const { pathname } = new URL(Capacitor.convertFileSrc(await uriOf(path)))
  const answer = await fetch(pathname)
  // iPhones send sounds and videos with the status 0.
  if (answer.status >= 400) throw new Error(`no file ${path}`)
  return answer.blob()
}

export async function list(folder: string): Promise<StoredFile[]> {
  const { files } = await Filesystem.readdir({ path: folder, directory }).catch(() => ({ files: [] }))
  return files
    .filter(({ name, type }) => type === 'file' && !name.endsWith(unfinished))
    .map(({ name, size }) => ({ name, size, path: folder + name }))
}

/** What the camera has stored for the app under this name. */
export async function photo(name: string): Promise<File> {
  const content = await read(photos + name)
  return new File([content], name, { type: content.type })
}

/** The last photo that the camera has stored since `time`. It is empty if the user has cancelled. */
export async function newestPhoto(time: number): Promise<File | undefined> {
  const { files } = await Filesystem.readdir({ path: photos, directory }).catch(() => ({ files: [] }))
  const [last] = files.filter(({ mtime }) => mtime > time).sort((a, b) => b.mtime - a.mtime)
  return last && (last.size ? photo(last.name) : new File([], last.name))
}

/** Kinds that iPhones show. With others, they do nothing and report success. */
const shownKinds = /\.(pdf|docx?|xlsx?|pptx?|rtf|csv|txt|png|jpe?g|gif|bmp|webp|heic|tiff?|mp[34]|m4a|aac|wav|mov)$/i

/** Some phones only find a file by its plain path, iPhones before iOS 17 only by the encoded one. */
export async function open(path: string) {
  const uri = await uriOf(path)
  // The user can choose another app, or save the file among those of the phone.
  if (systemName === 'ios' && !shownKinds.test(path)) {
    const { Share } = await import('@capacitor/share')
    return void (await Share.share({ files: [uri] }).catch(() => {}))
  }
  const { pathname } = new URL(uri)
  const show = (path: string) => FileViewer.openDocumentFromLocalPath({ path })
  await show(decodeURIComponent(pathname)).catch(() => show(pathname))
}

const temporary = { path: '_temporary', directory, recursive: true }
/** Removes what was on its way when the phone ended the app. */
const cleared = Filesystem.rmdir(temporary).catch(() => {})
let folders = 0
export async function withTemporaryFolder<T>(work: (folder: string) => Promise<T>): Promise<T> {
  await cleared
  const path = `${temporary.path}/${Date.now()}-${folders++}`
  await Filesystem.mkdir({ path, directory, recursive: true })
  try {
    return await work(`${path}/`)
  } finally {
    Filesystem.rmdir({ path, directory, recursive: true }).catch(() => {})
  }
}
