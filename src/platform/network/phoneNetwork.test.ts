import { CapacitorHttp, type HttpResponse } from '@capacitor/core'
import { FileTransfer } from '@capacitor/file-transfer'
import { beforeEach, expect, test, vi } from 'vitest'
import { download, upload } from './phoneNetwork'

const disk = vi.hoisted(() => new Map<string, Blob>())
vi.mock('@capacitor/core', () => ({ CapacitorHttp: { request: vi.fn<() => void>() } }))
vi.mock('@capacitor/file-transfer', () => ({
  FileTransfer: {
    addListener: async () => ({ remove: () => {} }),
    uploadFile: vi.fn<() => void>(),
    downloadFile: vi.fn<(options: { path: string }) => Promise<unknown>>(async ({ path }) =>
      disk.set(path, new Blob(['%PDF'])),
    ),
  },
}))
vi.mock('../files/phoneFolder', () => ({
  withTemporaryFolder: <T>(work: (folder: string) => Promise<T>) => work('passing/').finally(() => disk.clear()),
  write: async (path: string, file: Blob) => disk.set(path, file),
  read: async (path: string) => disk.get(path),
  list: async () => [...disk.values()],
  uriOf: async (path: string) => encodeURI(path),
}))
vi.mock('../native', () => ({ systemName: 'android' }))
beforeEach(() => disk.clear())

const photo = new File(['jpeg'], '现场.jpg', { type: 'image/jpeg' })
const refusal = { data: { code: 'OS-PLUG-FLTR-0010', message: 'HTTP error', httpStatus: 413, body: '{"msg":"太大"}' } }

test.each([
  ['an answer', () => ({ responseCode: '200', response: '{"code":200}' }), { status: 200, text: '{"code":200}' }],
  ['a refusal, as an answer', () => Promise.reject(refusal), { status: 413, text: '{"msg":"太大"}' }],
  ['no answer', () => Promise.reject({ data: { message: 'Failed to connect to server.' } }), 'failed'],
])('an upload gets %s, and leaves nothing behind', async (_, outcome, expected) => {
  vi.mocked(FileTransfer.uploadFile).mockImplementation(async ({ path }) => {
    expect(disk.get(path)).toBe(photo)
    return { bytesSent: 4, ...(await outcome()) }
  })
  const came = await upload('https://a.cn/put-file', photo, {}, 1000).catch(() => 'failed')
  expect(came).toEqual(expected)
  expect(disk.size).toBe(0)
})

test.each([
  ['iPhones', (data: object) => vi.mocked(FileTransfer.downloadFile).mockRejectedValueOnce({ data })],
  ['Android', (data: object) => vi.mocked(CapacitorHttp.request).mockResolvedValueOnce(data as HttpResponse)],
])('%s: the token only goes to the host that a browser would ask, not where that one leads', async (_, answer) => {
  vi.mocked(FileTransfer.downloadFile).mockClear()
  const headers = { 'Blade-Auth': 'Bearer abc' }
  for (const Location of ['/b.pdf', '//store.example/c']) answer({ status: 302, headers: { Location } })
  const file = await download('https://files.example\\@elsewhere.example/a.pdf', { headers }, 1000)
  expect(await file.text()).toBe('%PDF')
  expect(vi.mocked(FileTransfer.downloadFile).mock.calls).toMatchObject([
    [{ url: 'https://files.example/@elsewhere.example/a.pdf', headers, disableRedirects: true }],
    [{ url: 'https://files.example/b.pdf', headers, disableRedirects: true }],
    [{ url: 'https://store.example/c', headers: undefined, disableRedirects: false }],
  ])
})

test('nobody waits for a download that was given up', async () => {
  const given = new AbortController()
  const coming = download('https://a.cn/规范.pdf', { signal: given.signal }, 1000)
  given.abort()
  await expect(coming).rejects.toThrow('abort')
})
