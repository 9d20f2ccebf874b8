import { expect, test, vi } from 'vitest'
import { storedPhotos } from '@/platform/media'
import { storage } from '@/platform/storage'
import { useSession } from '@/store/session'
import { send } from './outbox'

const photo = new File(['jpeg'], 'JPEG_1.jpg')
vi.mock('@/platform/media', () => ({
  storedPhotos: vi.fn<typeof storedPhotos>(async (names) => (names.includes(photo.name) ? [photo] : [])),
}))
vi.mock('@/utils/chat/initializeTIM', () => ({ ensureChat: () => new Promise(() => {}) }))

test('texts and photos of the camera that were on their way can be sent after a restart, and nothing else', async () => {
  useSession().userInfo = { userId: '7' } as never
  void send('C2Ca', { type: 'TIMTextElem', payload: { text: '在吗' } })
  for (const file of [photo, new File(['png'], 'album.png')])
    void send('C2Ca', { type: 'TIMImageElem', payload: { imageInfoArray: [{ url: 'blob:' }] } }, file)
  await new Promise((resolve) => setTimeout(resolve))
  vi.resetModules()
  const { outbox } = await import('./outbox')
  await vi.waitUntil(() => outbox.length === 2)
  expect(outbox.map(({ file, failed }) => [file?.name, failed])).toEqual([
    [undefined, true],
    [photo.name, true],
  ])
})

test('a photo that the phone has lost is mentioned once', async () => {
  storage.set('chatOutbox', [{ ID: '1', photo: 'album.png' }])
  const toasts = []
  for (let restart = 0; restart < 2; restart++) {
    vi.resetModules()
    await import('./outbox')
    await new Promise((resolve) => setTimeout(resolve))
    toasts.push((await import('@/platform/dialogs')).shownToast.value?.text)
  }
  expect(toasts).toEqual([expect.stringContaining('没有发出'), undefined])
})
