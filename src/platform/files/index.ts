import { isPhone } from '../native'
import { download, type Transfer } from '../network'
import type { StoredFile } from './storedFile'

export type { StoredFile }

const folder = () => (isPhone ? import('./phoneFolder') : import('./browserFolder'))

/** The app's own folder of documents, by paths such as `_doc/technology/规范.pdf`. */
export const files = {
  /** Answers where the document lies; rejects when none came. */
  async download(url: string, path: string, transfer?: Transfer) {
    const file = await download(url, transfer)
    const place = await placeFor(path, file)
    await files.write(place, file)
    return place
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

async function isSame(path: string, file: Blob) {
  const [kept, came] = await Promise.all([files.read(path), file].map(async (each) => (await each).arrayBuffer()))
  const bytes = new Uint8Array(kept!)
  return new Uint8Array(came!).every((byte, i) => byte === bytes[i])
}

/** Two documents of one name are two files, and the second gets a number; the same one takes its own place again. */
async function placeFor(path: string, file: Blob) {
  const ending = path.lastIndexOf('.')
  for (let n = 1; ; n++) {
    const place = n > 1 ? `${path.slice(0, ending)}(${n})${path.slice(ending)}` : path
    const size = await files.size(place)
    if (size === undefined || (size === file.size && (await isSame(place, file)))) return place
  }
}

// Separators, what Windows and Android refuse, and signs that are not seen but turn a name round.
const illegal = /[\\/:*?"<>|\p{Cc}\p{Cf}]/gu
const part = (text: string, length: number) => [...text.replace(illegal, '_')].slice(0, length).join('')

/**
 * A name that lies in the folder it is put in, whatever the service called the document. No phone takes it for a program
 * to install.
 */
export function fileName(title: string, extension: string) {
  const ending = `.${extension}`
  const name = title.toLowerCase().endsWith(ending.toLowerCase()) ? title.slice(0, -ending.length) : title
  // A phone takes 255 bytes, four of them for a rare character.
  return `${part(name, 55)}.${part(extension, 8)}`.replace(/^\./, '_.').replace(/\.apk$/i, '$&_')
}

/** Of a path or a web address, in small letters; empty when its last part has none. */
export const extensionOf = (address: string) =>
  /\.(\w+)$/.exec(address.replace(/[?#].*/s, '').replace(/.*\//s, ''))?.[1]?.toLowerCase() ?? ''
