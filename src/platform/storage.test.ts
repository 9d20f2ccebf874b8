import { expect, test, vi } from 'vitest'

const phone = vi.hoisted(() => ({
  open: new Map<string, string>(),
  secret: new Map<string, string>(),
  hasSpoiledKey: false,
}))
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
    async setItem(key: string, value: string) {
      if (phone.hasSpoiledKey) throw new Error('Invalid key blob')
      phone.secret.set(key, value)
    },
    async removeItem(key: string) {
      phone.hasSpoiledKey = false
      phone.secret.delete(key)
    },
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

test('a token is kept although a system update has spoiled its key', async () => {
  phone.open.set('launchFlag', 'true')
  phone.hasSpoiledKey = true
  ;(await start()).set('token', 'abc')
  await vi.waitFor(() => expect(phone.secret.get('token')).toBe('"abc"'))
})
