import { expect, test, vi } from 'vitest'

const phone = vi.hoisted(() => ({ open: new Map<string, string>(), secret: new Map<string, string>() }))
vi.mock('./native', () => ({ isPhone: true }))
vi.mock('@capacitor/preferences', () => ({
  Preferences: {
    keys: async () => ({ keys: [...phone.open.keys()] }),
    get: async ({ key }: { key: string }) => ({ value: phone.open.get(key) ?? null }),
    set: async ({ key, value }: { key: string; value: string }) => phone.open.set(key, value),
    remove: async ({ key }: { key: string }) => phone.open.delete(key),
  },
}))
vi.mock('@aparajita/capacitor-secure-storage', () => ({
  SecureStorage: {
    clear: async () => phone.secret.clear(),
    getItem: async (key: string) => phone.secret.get(key) ?? null,
    setItem: async (key: string, value: string) => phone.secret.set(key, value),
    removeItem: async (key: string) => phone.secret.delete(key),
  },
}))

/** The app is closed and started again. */
async function start() {
  vi.resetModules()
  const { openStorage, storage } = await import('./storage')
  await openStorage(['token'])
  return storage
}

test('a phone keeps tokens in its key store, and forgets them at signing out and with the app', async () => {
  phone.secret.set('token', '"of an earlier installation"')
  let storage = await start()
  expect(storage.get('token')).toBe('')
  storage.set('token', 'abc')
  storage.set('launchFlag', true)
  expect([...phone.open.keys()]).toEqual(['launchFlag'])

  storage = await start()
  expect([storage.get('token'), storage.get('launchFlag')]).toEqual(['abc', true])
  for (const key of ['token', 'launchFlag']) storage.remove(key)
  expect(storage.get('token')).toBe('')
  storage = await start()
  expect([storage.get('token'), storage.get('launchFlag')]).toEqual(['', ''])
})
