import { isPhone } from './native'

interface Store {
  read(key: string): string | null
  write(key: string, text: string): void
  remove(key: string): void
}

const memory = new Map<string, string>()

/** Values that the browser refuses to store stay in memory until the app is closed. */
const browserStore: Store = {
  read: (key) => memory.get(key) ?? localStorage.getItem(key),
  write(key, text) {
    memory.set(key, text)
    localStorage.setItem(key, text)
    memory.delete(key)
  },
  remove(key) {
    memory.delete(key)
    localStorage.removeItem(key)
  },
}

/** Reads all keys at the start, because the phone's own storage is asynchronous. Secret keys go to its key store. */
async function phoneStore(secretKeys: string[]): Promise<Store> {
  const { Preferences } = await import('@capacitor/preferences')
  const { SecureStorage } = await import('@aparajita/capacitor-secure-storage')
  const isSecret = (key: string) => secretKeys.includes(key)
  const log = (error: unknown) => console.debug('storage', error)

  /** A system update can spoil the key that encrypts a secret. Once that is gone, the phone makes another. */
  const keepSecret = (key: string, value: string) =>
    SecureStorage.setItem(key, value).catch(async () => {
      await SecureStorage.removeItem(key)
      await SecureStorage.setItem(key, value)
    })

  const { keys } = await Preferences.keys()
  // The key store survives when the app is removed. A new installation starts signed out.
  if (!keys.length) await SecureStorage.clear().catch(log)
  await Promise.all(
    [...keys, ...secretKeys].map(async (key) => {
      // Secrets restored from another phone's backup are unreadable.
      const text = isSecret(key) ? await SecureStorage.getItem(key).catch(log) : (await Preferences.get({ key })).value
      if (text) memory.set(key, text)
    }),
  )
  return {
    read: (key) => memory.get(key) ?? null,
    write(key, value) {
      // Pages are kept each second while the phone is in a pocket.
      if (memory.get(key) === value) return
      memory.set(key, value)
      ;(isSecret(key) ? keepSecret(key, value) : Preferences.set({ key, value })).catch(log)
    },
    remove(key) {
      memory.delete(key)
      ;(isSecret(key) ? SecureStorage.removeItem(key) : Preferences.remove({ key })).catch(log)
    },
  }
}

let store = browserStore

/** Call before the first page. */
export async function openStorage(secretKeys: string[]) {
  if (isPhone) store = await phoneStore(secretKeys)
}

export const storage = {
  /** Returns the empty text for a missing key or broken JSON. */
  get<T = string>(key: string): T | '' {
    try {
      return (JSON.parse(store.read(key) ?? '""') as T) ?? ''
    } catch {
      return ''
    }
  },
  set(key: string, value: unknown) {
    try {
      store.write(key, JSON.stringify(value))
    } catch (error) {
      console.debug('storage', key, error)
    }
  },
  remove(key: string) {
    try {
      store.remove(key)
    } catch (error) {
      console.debug('storage', key, error)
    }
  },
  /** False when the browser blocks it, as with cookies turned off. */
  works() {
    try {
      store.read('')
      return true
    } catch {
      return false
    }
  },
}

/** Runs when another window of the browser has written this key. */
export const onWrittenElsewhere = (key: string, action: () => void) =>
  addEventListener('storage', (event) => event.key === key && action())
