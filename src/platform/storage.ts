import { isPhone } from './native'

/** What the phone keeps: its own loads everything before the first page and writes through. */
interface Store {
  read(key: string): string | null
  write(key: string, text: string): void
  remove(key: string): void
}

const memory = new Map<string, string>()

/** What the browser refuses to keep lasts until the app is closed. */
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

/** Ordinary keys lie in the app's preferences, secret ones in the phone's key store. */
async function phoneStore(secretKeys: string[]): Promise<Store> {
  const { Preferences } = await import('@capacitor/preferences')
  const { SecureStorage } = await import('@aparajita/capacitor-secure-storage')
  const secret = (key: string) => secretKeys.includes(key)
  const failed = (error: unknown) => console.debug('storage', error)

  const { keys } = await Preferences.keys()
  // A key store outlives the app that was removed: a new installation starts signed out.
  if (!keys.length) await SecureStorage.clear().catch(failed)
  await Promise.all(
    [...keys, ...secretKeys].map(async (key) => {
      // A secret from another phone's backup can't be read here.
      const text = secret(key) ? await SecureStorage.getItem(key).catch(failed) : (await Preferences.get({ key })).value
      if (text) memory.set(key, text)
    }),
  )
  return {
    read: (key) => memory.get(key) ?? null,
    write(key, value) {
      memory.set(key, value)
      ;(secret(key) ? SecureStorage.setItem(key, value) : Preferences.set({ key, value })).catch(failed)
    },
    remove(key) {
      memory.delete(key)
      ;(secret(key) ? SecureStorage.removeItem(key) : Preferences.remove({ key })).catch(failed)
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

/** When another window of the browser wrote this key. */
export const onWrittenElsewhere = (key: string, action: () => void) =>
  addEventListener('storage', (event) => event.key === key && action())
