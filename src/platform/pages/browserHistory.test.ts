import { expect, test, vi } from 'vitest'
import { asAddress, current, open, startPages, switchTab } from '.'
import { storage } from '../storage'

vi.mock('../native', () => ({ isPhone: true }))

/** The addresses that a phone opens again if it ends the app now. */
function leaveApp() {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  document.dispatchEvent(new Event('visibilitychange'))
  return (storage.get<{ address: string }[]>('leftPages') || []).map(({ address }) => address)
}

test('after a form was sent, a phone that has ended the app goes on below it', async () => {
  const table = { title: (path: string) => path, load: async () => ({ render: () => null }) }
  const settings = { tabs: ['home'], ready: new Map(), person: () => undefined, personal: [], forget: () => {} }
  await startPages({ ...settings, home: asAddress('home'), table: async () => table })
  await switchTab(asAddress('home'))
  await open(asAddress('form'))
  expect(leaveApp()).toEqual(['#/home', '#/form'])
  current()!.isDone = true
  expect(leaveApp()).toEqual(['#/home'])
})
