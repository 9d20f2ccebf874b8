import { isPhone } from './native'
import { download, type Transfer } from './network'
import type { StoredFile } from './storedFile'

export type { StoredFile }

const folder = () => (isPhone ? import('./phoneFolder') : import('./browserFolder'))

/** The app's own folder of documents, by paths such as `_doc/technology/规范.pdf`. */
export const files = {
  /** Rejects when no document came; what lay at the path before stays then. */
  async download(url: string, path: string, transfer?: Transfer) {
    await files.write(path, await download(url, transfer))
  },
  write: async (path: string, file: Blob) => (await folder()).write(path, file),
  /** The files that lie directly in a folder, `_doc/technology/`; none where it does not exist. */
  list: async (path: string): Promise<StoredFile[]> => (await folder()).list(path),
  /** Nothing when there is no such file. */
  size: async (path: string) => {
    const siblings = await files.list(path.slice(0, path.lastIndexOf('/') + 1))
    return siblings.find((file) => file.path === path)?.size
  },
  read: async (path: string): Promise<Blob> => (await folder()).read(path),
  /** With the phone's application for its type; a browser saves it among the downloads. */
  open: async (path: string) => (await folder()).open(path),
  remove: async (path: string) => (await folder()).remove(path),
}

// Separators, what Windows and Android refuse, and signs that are not seen but turn a name round.
const illegal = /[\\/:*?"<>|\p{Cc}\p{Cf}]/gu
const part = (text: string, length: number) => [...text.replace(illegal, '_')].slice(0, length).join('')

/** A name that lies in the folder it is put in, whatever the service called the document. */
export function fileName(title: string, extension: string) {
  const ending = `.${extension}`
  const name = title.toLowerCase().endsWith(ending.toLowerCase()) ? title.slice(0, -ending.length) : title
  // A phone takes 255 bytes, four of them for a rare character.
  return `${part(name, 55)}.${part(extension, 8)}`.replace(/^\./, '_.')
}

/** Of a path or a web address, in small letters; empty when its last part has none. */
export const extensionOf = (address: string) =>
  /\.(\w+)$/.exec(address.replace(/[?#].*/s, '').replace(/.*\//s, ''))?.[1]?.toLowerCase() ?? ''
