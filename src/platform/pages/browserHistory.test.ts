import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '../storage'

const native = vi.hoisted(() => ({ isPhone: true }))
vi.mock('../native', () => native)

beforeEach(() => {
  vi.resetModules()
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('visible')
})

async function startApp() {
  const pages = await import('.')
  const table = { title: (path: string) => path, load: async () => ({ render: () => null }) }
  const settings = { tabs: ['home'], ready: new Map(), person: () => undefined, personal: [], forget: () => {} }
  await pages.startPages({ ...settings, home: pages.asAddress('home'), table: async () => table })
  return pages
}

test.each([
  ['Android ends the app', true, true],
  ['an iPhone ends its pages', true, false],
  ['a browser loads the tab again', false, false],
])('after a form was sent, the app goes on below it when %s', async (_, isPhone, endsHistory) => {
  native.isPhone = isPhone
  for (const isDone of [false, true]) {
    vi.resetModules()
    storage.remove('leftPages')
    history.replaceState(null, '', '#/home')
    const { switchTab, open, current, asAddress } = await startApp()
    await switchTab(asAddress('home'))
    await open(asAddress('form'))
    current()!.isDone = isDone
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
    document.dispatchEvent(new Event('visibilitychange'))

    vi.resetModules()
    if (endsHistory) history.replaceState(null, '', '#')
    await startApp()
    expect(location.hash).toBe(isDone ? '#/home' : '#/form')
  }
})
