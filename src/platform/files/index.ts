import { isPhone } from '../native'
import { download, type TransferOptions } from '../network'
import * as browserFolder from './browserFolder'
import type { StoredFile } from './storedFile'

export * from './names'
export type { StoredFile }

const folder = () => (isPhone ? import('./phoneFolder') : Promise.resolve(browserFolder))

/** The app's private documents, with paths such as `_doc/technology/规范.pdf`. */
export const files = {
  /** Returns the path where the document was saved. */
  async download(url: string, path: string, options?: TransferOptions) {
    const file = await download(url, options)
    const free = await freePath(path, file)
    await files.write(free, file)
    return free
  },
  write: async (path: string, file: Blob) => (await folder()).write(path, file),
  /** Lists the files directly in a folder such as `_doc/technology/`. A missing folder is empty. */
  list: async (path: string): Promise<StoredFile[]> => (await folder()).list(path),
  /** Undefined when the file does not exist. */
  size: async (path: string) => {
    const siblings = await files.list(path.slice(0, path.lastIndexOf('/') + 1))
    return siblings.find((file) => file.path === path)?.size
  },
  read: async (path: string): Promise<Blob> => (await folder()).read(path),
  /** Opens it in another app, or saves it to a browser's downloads. */
  open: async (path: string) => (await folder()).open(path),
  remove: async (path: string) => (await folder()).remove(path),
}

async function isSame(path: string, file: Blob) {
  const [kept, downloaded] = await Promise.all([files.read(path), file].map(async (each) => (await each).arrayBuffer()))
  const bytes = new Uint8Array(kept!)
  return new Uint8Array(downloaded!).every((byte, i) => byte === bytes[i])
}

/** Numbers the names of different documents with the same title. The same document replaces itself. */
async function freePath(path: string, file: Blob) {
  const ending = path.lastIndexOf('.')
  for (let n = 1; ; n++) {
    const numbered = n > 1 ? `${path.slice(0, ending)}(${n})${path.slice(ending)}` : path
    const size = await files.size(numbered)
    if (size === undefined || (size === file.size && (await isSame(numbered, file)))) return numbered
  }
}
