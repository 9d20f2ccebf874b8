import { expect, test, vi } from 'vitest'
import { requestOnce } from './requestOnce'

test('sends one request per code, also for simultaneous calls', async () => {
  const ask = vi.fn<(code: string) => Promise<{ code: number; data: string[] }>>(async (code) => ({
    code: 200,
    data: [code],
  }))
  const regions = requestOnce(ask)
  expect(await Promise.all([regions('52'), regions('52'), regions()])).toMatchObject([
    { data: ['52'] },
    { data: ['52'] },
    { data: [''] },
  ])
  await regions('52')
  expect(ask).toHaveBeenCalledTimes(2)
})

test.each([
  ['lost', async () => Promise.reject(new Error('lost'))],
  ['refused', async () => ({ code: 400, data: [] })],
  ['broken', async () => undefined],
])('repeats a %s request and caches the successful one', async (_, fail) => {
  const ask = vi.fn<() => Promise<{ code: number; data: string[] } | undefined>>(fail)
  const regions = requestOnce(ask)
  const again = () => regions('52').catch(() => undefined)
  const retry = again().then(() => {
    ask.mockResolvedValue({ code: 200, data: ['贵阳市'] })
    return again()
  })
  await again()
  expect(await retry).toMatchObject({ data: ['贵阳市'] })
  await again()
  expect(ask).toHaveBeenCalledTimes(2)
})
