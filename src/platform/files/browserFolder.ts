import type { StoredFile } from './storedFile'

const opened = () =>
  new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('documents')
    request.onupgradeneeded = () => request.result.createObjectStore('files')
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function run<T>(mode: IDBTransactionMode, ask: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const database = await opened()
  return new Promise((resolve, reject) => {
    const work = database.transaction('files', mode)
    const request = ask(work.objectStore('files'))
    work.oncomplete = () => resolve(request.result)
    work.onabort = () => reject(work.error)
    database.close() // waits for the transaction
  })
}

export const write = (path: string, file: Blob) => run('readwrite', (store) => store.put(file, path))
export const remove = (path: string) => run('readwrite', (store) => store.delete(path))

export async function read(path: string): Promise<Blob> {
  const file = await run<Blob | undefined>('readonly', (store) => store.get(path))
  if (!file) throw new Error(`no file ${path}`)
  return file
}

export async function list(folder: string): Promise<StoredFile[]> {
  const below = IDBKeyRange.bound(folder, `${folder}\uffff`)
  const paths = (await run('readonly', (store) => store.getAllKeys(below))) as string[]
  const files = await Promise.all(
    paths.map(async (path) => ({ path, name: path.slice(folder.length), size: (await read(path)).size })),
  )
  return files.filter(({ name }) => !name.includes('/'))
}

/** Saves a file to the browser's downloads. */
export function save(file: Blob, download: string) {
  const href = URL.createObjectURL(file)
  Object.assign(document.createElement('a'), { href, download }).click()
  setTimeout(() => URL.revokeObjectURL(href), 60_000)
}

/** Browsers can't open files in other apps. */
export const open = async (path: string) => save(await read(path), path.replace(/.*\//, ''))
