import { isPhone } from './native'

/** What the phone keeps: its own loads everything before the first page and writes through. */
interface Store {
  read(key: string): string | null
  write(key: string, text: string): void
  remove(key: string): void
}

const memory = new Map<string, string>()

const browserStore: Store = {
  read: (key) => localStorage.getItem(key),
  write: (key, text) => localStorage.setItem(key, text),
  remove: (key) => localStorage.removeItem(key),
}

/** Ordinary keys lie in the app's preferences, secret ones in the phone's key store. */
async function phoneStore(secretKeys: string[]): Promise<Store> {
  const { Preferences } = await import('@capacitor/preferences')
  const { SecureStorage } = await import('@aparajita/capacitor-secure-storage')
  const { keys } = await Preferences.keys()
  for (const key of keys) memory.set(key, (await Preferences.get({ key })).value ?? '')
  for (const key of secretKeys) {
    const value = await SecureStorage.get(key)
    if (value !== null) memory.set(key, String(value))
  }
  const secret = (key: string) => secretKeys.includes(key)
  return {
    read: (key) => memory.get(key) ?? null,
    write(key, value) {
      memory.set(key, value)
      void (secret(key) ? SecureStorage.set(key, value) : Preferences.set({ key, value }))
    },
    remove(key) {
      memory.delete(key)
      void (secret(key) ? SecureStorage.remove(key) : Preferences.remove({ key }))
    },
  }
}

let store = browserStore

/** To be awaited before the first page on phones. */
export async function openStorage(secretKeys: string[]) {
  if (isPhone) store = await phoneStore(secretKeys)
}

export const storage = {
  /** A missing key, or a text that is no JSON, reads as the empty text. */
  get<T = string>(key: string): T | '' {
    try {
      return (JSON.parse(store.read(key) ?? '""') as T) ?? ''
    } catch {
      return ''
    }
  },
  /** A full or closed storage does not stop the app. */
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
  /** False where the browser forbids it altogether. */
  works() {
    try {
      store.read('')
      return true
    } catch {
      return false
    }
  },
}
